#pragma once

#include <cstdlib>
#include <memory>

#include "engine/render/Bitmap.h"

namespace engine {

/// Edges in texture coordinates: (0, 0) is the bottom left of a texture and (1, 1) its top right.
struct UvRect {
    float left = 0, bottom = 0, right = 1, top = 1;
};

/// Pixels that can be drawn with. They live in memory; a window uploads what changed when it first draws them, so
/// textures cost nothing more without one and survive a lost renderer. Pixel (0, 0) is the bottom left.
/// Always held by a shared pointer.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    /// A clear texture. Rows that are never written take no memory.
    static std::shared_ptr<Texture> Create(int width, int height);
    static std::shared_ptr<Texture> Create(const Bitmap& picture);

    int Width() const { return width; }
    int Height() const { return height; }
    UvRect UvOf(const PixelRect& area) const;

    /// Puts the picture upright with its bottom left corner at (x, y). Throws unless it fits.
    void Write(int x, int y, const Bitmap& picture);
    Bitmap Read(const PixelRect& area) const;

    // For the window that uploads it.
    const Color32* Row(int y) const { return pixels.get() + size_t(y) * size_t(width); }
    PixelRect WrittenArea() const { return written; }
    /// The area written since the last call.
    PixelRect TakeChangedArea() const;

private:
    struct Free {
        void operator()(Color32* memory) const { std::free(memory); }
    };

    Texture(int width, int height);
    void RequireInside(const PixelRect& area) const;

    int width;
    int height;
    std::unique_ptr<Color32, Free> pixels;
    PixelRect written;
    mutable PixelRect changed;
};

using TexturePtr = std::shared_ptr<const Texture>;

}  // namespace engine
