#include "engine/render/PictureSource.h"

#include "Zevrin.CoreModule/Errors.h"

namespace engine {

PictureSource::PictureSource(int width, int height, std::function<Bitmap()> read)
    : width(width), height(height), read(std::make_shared<std::function<Bitmap()>>(std::move(read))) {}

PictureSource::PictureSource(Bitmap pixels)
    : width(pixels.Width()),
      height(pixels.Height()),
      read(std::make_shared<std::function<Bitmap()>>([kept = std::move(pixels)] { return kept; })) {}

PictureSource PictureSource::FromPng(std::vector<uint8_t> png) {
    const PixelRect size = Bitmap::MeasurePng(png);
    return {size.width, size.height, [png = std::move(png)] { return Bitmap::FromPng(png); }};
}

Bitmap PictureSource::Read() const {
    Bitmap pixels = (*read)();
    if (pixels.Width() != width || pixels.Height() != height) {
        throw zevrin::InvalidDataError("a picture has not the size that it claims");
    }
    return pixels;
}

PictureSource PictureSource::Greyed() const {
    return {width, height, [coloured = *this] {
                Bitmap pixels = coloured.Read();
                for (Color32& pixel : pixels.Pixels()) pixel = pixel.Greyed();
                return pixels;
            }};
}

}  // namespace engine
