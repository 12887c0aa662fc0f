#include <SDL.h>
#include <SDL_image.h>

#include <cmath>
#include <cstring>
#include <memory>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/render/Bitmap.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
using Stream = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;

Stream ReadFrom(const void* data, size_t size) {
    if (size == 0 || size > INT32_MAX) throw zevrin::InvalidDataError("the picture is empty or too large");
    return {SDL_RWFromConstMem(data, int(size)), SDL_RWclose};
}

Surface Checked(SDL_Surface* surface, const char* kind) {
    if (!surface) throw zevrin::InvalidDataError(std::string("unreadable ") + kind + ": " + SDL_GetError());
    return {surface, SDL_FreeSurface};
}

Bitmap ToBitmap(Surface rgba) {
    if (rgba->format->format != SDL_PIXELFORMAT_RGBA32) {
        rgba = Checked(SDL_ConvertSurfaceFormat(rgba.get(), SDL_PIXELFORMAT_RGBA32, 0), "picture");
    }
    Bitmap bitmap(rgba->w, rgba->h);
    for (int y = 0; y < rgba->h && !bitmap.IsEmpty(); ++y) {
        std::memcpy(&bitmap.At(0, y), static_cast<const char*>(rgba->pixels) + ptrdiff_t(y) * rgba->pitch,
                    size_t(rgba->w) * sizeof(Color32));
    }
    return bitmap;
}

/// Prepares the image library's PNG support, in a thread-safe way. The library itself would do this on first use, but
/// not thread-safely.
void PreparePng() {
    [[maybe_unused]] static const int formats = IMG_Init(IMG_INIT_PNG);
}

}  // namespace

PixelRect Bitmap::MeasurePng(std::span<const uint8_t> bytes) {
    constexpr size_t kWidthOffset = 16;
    constexpr size_t kHeightOffset = 20;
    const auto sideAt = [&](size_t offset) {
        uint32_t side = 0;
        if (bytes.size() < offset + sizeof side) throw zevrin::InvalidDataError("unreadable PNG: too short");
        std::memcpy(&side, &bytes[offset], sizeof side);
        if (SDL_SwapBE32(side) > kMaxSide) throw zevrin::InvalidDataError("unreadable PNG: too large");
        return int(SDL_SwapBE32(side));
    };
    return {0, 0, sideAt(kWidthOffset), sideAt(kHeightOffset)};
}

Bitmap Bitmap::FromPng(std::span<const uint8_t> bytes) {
    PreparePng();
    MeasurePng(bytes);  // checks the size before the decoder allocates memory for it
    return ToBitmap(Checked(IMG_LoadPNG_RW(ReadFrom(bytes.data(), bytes.size()).get()), "PNG"));
}

Bitmap Bitmap::FromSvg(std::string_view svg, float scale) {
    if (svg.find("<svg") == svg.npos) throw zevrin::InvalidDataError("unreadable SVG: it has no <svg> element");
    const auto rasterise = [&](int width, int height) {
        return Checked(IMG_LoadSizedSVG_RW(ReadFrom(svg.data(), svg.size()).get(), width, height), "SVG");
    };
    Surface surface = rasterise(0, 0);
    const float width = std::round(float(surface->w) * scale);
    const float height = std::round(float(surface->h) * scale);
    if (!(width >= 1 && height >= 1 && width <= kMaxSide && height <= kMaxSide)) {
        throw zevrin::InvalidDataError("unreadable SVG: it has no size, or too large a one");
    }
    if (scale != 1) surface = rasterise(int(width), int(height));
    // The rasteriser rounds the size up, which can add a pixel.
    Bitmap bitmap{int(width), int(height)};
    bitmap.Copy(ToBitmap(std::move(surface)), 0, 0);
    bitmap.BleedColors();
    return bitmap;
}

std::vector<uint8_t> Bitmap::ToPng() const {
    PreparePng();
    std::vector<uint8_t> bytes;
    SDL_RWops sink{};
    sink.hidden.unknown.data1 = &bytes;
    sink.write = [](SDL_RWops* self, const void* data, size_t size, size_t count) {
        auto& target = *static_cast<std::vector<uint8_t>*>(self->hidden.unknown.data1);
        const auto* first = static_cast<const uint8_t*>(data);
        target.insert(target.end(), first, first + size * count);
        return count;
    };
    const Surface surface = Checked(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Color32*>(pixels.data()), width,
                                                                       height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
                                    "picture");
    if (IsEmpty() || IMG_SavePNG_RW(surface.get(), &sink, 0) != 0) throw zevrin::IOError("cannot encode the picture");
    return bytes;
}

void Bitmap::SavePng(const std::string& path) const {
    Files::WriteAllBytes(path, ToPng());
}

}  // namespace engine
