#include "engine/render/Texture.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Guarded.h"

namespace engine {

Texture::Texture(int width, int height) : width(width), height(height) {
    if (width <= 0 || height <= 0 || width > Bitmap::kMaxSide || height > Bitmap::kMaxSide) {
        throw zevrin::ArgumentOutOfRangeError("bad texture size");
    }
}

std::shared_ptr<Texture> Texture::Create(int width, int height) {
    return std::shared_ptr<Texture>(new Texture(width, height));
}

UvRect Texture::UvOf(const PixelRect& area) const {
    const float w = float(width);
    const float h = float(height);
    return {float(area.x) / w, float(area.y) / h, float(area.x + area.width) / w, float(area.y + area.height) / h};
}

Texture::PictureId Texture::Put(int x, int y, PictureSource picture, int border) {
    const PixelRect area = PixelRect{x, y, picture.Width(), picture.Height()}.Grown(border);
    if (area.x < 0 || area.y < 0 || area.x > width - area.width || area.y > height - area.height) {
        throw zevrin::ArgumentOutOfRangeError("the picture leaves the texture");
    }
    pictures.emplace(nextId, Placed{area, border, std::move(picture)});
    return nextId++;
}

void Texture::ReadFrom(PictureId& next, const std::function<void(const PixelRect&, const Bitmap&)>& take) const {
    if (next == nextId) return;
    for (auto entry = pictures.lower_bound(next); entry != pictures.end(); ++entry) {
        const Placed& placed = entry->second;
        zevrin::Guarded("reading a picture", [&] {
            Bitmap pixels = placed.source.Read();
            if (placed.border > 0) pixels = pixels.Extruded(placed.border);
            pixels.TurnUpsideDown();
            take(placed.area, pixels);
        });
    }
    next = nextId;
}

}  // namespace engine
