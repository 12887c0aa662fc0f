#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>

#include "engine/render/PictureSource.h"

namespace engine {

/// Edges in texture coordinates: (0, 0) is the bottom left of a texture and (1, 1) its top right.
struct UvRect {
    float left = 0, bottom = 0, right = 1, top = 1;
};

/// An area to draw from, and the pictures that lie on it. It holds no pixels: a renderer reads them into a copy of its
/// own when it first draws with them. Pixel (0, 0) is the bottom left. Always held by a shared pointer.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    /// Counts up from 0 as pictures are put on.
    using PictureId = uint64_t;

    static std::shared_ptr<Texture> Create(int width, int height);

    int Width() const { return width; }
    int Height() const { return height; }
    UvRect UvOf(const PixelRect& area) const;

    /// Puts the picture upright with its bottom left corner at (x, y), and repeats its edge `border` times around it.
    /// Throws unless it fits.
    PictureId Put(int x, int y, PictureSource picture, int border = 0);
    void Remove(PictureId picture) { pictures.erase(picture); }

    /// For a renderer: reads the pictures from `next` on, and moves that past them. `take` gets each one's area and its
    /// rows from the bottom up. A damaged picture is logged and left out.
    void ReadFrom(PictureId& next, const std::function<void(const PixelRect&, const Bitmap&)>& take) const;

private:
    struct Placed {
        PixelRect area;  ///< with the border
        int border;
        PictureSource source;
    };

    Texture(int width, int height);

    int width;
    int height;
    std::map<PictureId, Placed> pictures;
    PictureId nextId = 0;
};

using TexturePtr = std::shared_ptr<const Texture>;

}  // namespace engine
