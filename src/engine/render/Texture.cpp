#include "engine/render/Texture.h"

#include <algorithm>
#include <new>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"

namespace engine {
namespace {

PixelRect Union(const PixelRect& a, const PixelRect& b) {
    if (a.IsEmpty()) return b;
    const int left = std::min(a.x, b.x);
    const int bottom = std::min(a.y, b.y);
    return {left, bottom, std::max(a.x + a.width, b.x + b.width) - left,
            std::max(a.y + a.height, b.y + b.height) - bottom};
}

}  // namespace

Texture::Texture(int width, int height) : width(width), height(height) {
    if (width <= 0 || height <= 0 || width > Bitmap::kMaxSide || height > Bitmap::kMaxSide) {
        throw zevrin::ArgumentOutOfRangeError("bad texture size");
    }
    // calloc leaves the memory untouched, which is what keeps a half-empty page small.
    pixels.reset(static_cast<Color32*>(std::calloc(size_t(width) * size_t(height), sizeof(Color32))));
    if (!pixels) throw std::bad_alloc();
}

std::shared_ptr<Texture> Texture::Create(int width, int height) {
    return std::shared_ptr<Texture>(new Texture(width, height));
}

std::shared_ptr<Texture> Texture::Create(const Bitmap& picture) {
    auto texture = Create(picture.Width(), picture.Height());
    texture->Write(0, 0, picture);
    return texture;
}

UvRect Texture::UvOf(const PixelRect& area) const {
    const float w = float(width);
    const float h = float(height);
    return {float(area.x) / w, float(area.y) / h, float(area.x + area.width) / w, float(area.y + area.height) / h};
}

void Texture::Write(int x, int y, const Bitmap& picture) {
    const PixelRect area{x, y, picture.Width(), picture.Height()};
    if (area.IsEmpty()) return;
    RequireInside(area);
    for (int row = 0; row < area.height; ++row) {
        const Color32* from = &picture.Pixels()[size_t(area.height - 1 - row) * size_t(area.width)];
        std::copy_n(from, area.width, pixels.get() + size_t(y + row) * size_t(width) + x);
    }
    written = Union(written, area);
    changed = Union(changed, area);
}

Bitmap Texture::Read(const PixelRect& area) const {
    if (area.IsEmpty()) return {};
    RequireInside(area);
    Bitmap picture(area.width, area.height);
    for (int row = 0; row < area.height; ++row) {
        std::copy_n(Row(area.y + row) + area.x, area.width, &picture.At(0, area.height - 1 - row));
    }
    return picture;
}

PixelRect Texture::TakeChangedArea() const {
    return std::exchange(changed, {});
}

void Texture::RequireInside(const PixelRect& area) const {
    if (area.x < 0 || area.y < 0 || area.x > width - area.width || area.y > height - area.height) {
        throw zevrin::ArgumentOutOfRangeError("the area leaves the texture");
    }
}

}  // namespace engine
