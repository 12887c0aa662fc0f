#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/render/Bitmap.h"

namespace engine {

/// A picture's size, and a function that reads its pixels. A Rasterizer reads the pixels once and keeps its own copy.
/// They are read again for a new Rasterizer, after the graphics device was lost. Copies of a PictureSource share its
/// data.
class PictureSource {
public:
    PictureSource(int width, int height, std::function<Bitmap()> read);
    /// Keeps the pixels in memory. For a picture that has no compressed form.
    PictureSource(Bitmap pixels);
    /// Reads the header at once, and the pixels only when they are needed. Throws like Bitmap::MeasurePng.
    static PictureSource FromPng(std::vector<uint8_t> png);

    int Width() const { return width; }
    int Height() const { return height; }
    /// Throws when the picture is damaged.
    Bitmap Read() const;

    /// Returns the same picture in grey.
    PictureSource Greyed() const;

private:
    int width;
    int height;
    std::shared_ptr<const std::function<Bitmap()>> read;
};

}  // namespace engine
