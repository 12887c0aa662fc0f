#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/render/Bitmap.h"

namespace engine {

/// A picture's size, and the way to its pixels. They are read for a renderer, which keeps them, and again for the next
/// one after a lost device. Copies share what they read from.
class PictureSource {
public:
    PictureSource(int width, int height, std::function<Bitmap()> read);
    /// Keeps the pixels: for a picture that has no smaller form.
    PictureSource(Bitmap pixels);
    /// Reads only the header now, and throws when that is no PNG's.
    static PictureSource FromPng(std::vector<uint8_t> png);

    int Width() const { return width; }
    int Height() const { return height; }
    /// Throws when the picture is damaged.
    Bitmap Read() const;

    /// The same picture without colour.
    PictureSource Greyed() const;

private:
    int width;
    int height;
    std::shared_ptr<const std::function<Bitmap()>> read;
};

}  // namespace engine
