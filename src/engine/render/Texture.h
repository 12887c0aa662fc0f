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

/// An area on which pictures are placed, so that they can be drawn from one texture. It contains no pixels: a
/// Rasterizer reads them into its own copy when it first uses the texture. Pixel (0, 0) is the bottom left. Always
/// owned by a shared pointer.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    /// Counts up from 0 in the order in which pictures are added.
    using PictureId = uint64_t;

    static std::shared_ptr<Texture> Create(int width, int height);

    int Width() const { return width; }
    int Height() const { return height; }
    UvRect UvOf(const PixelRect& area) const;

    /// Places the picture with its bottom left corner at (x, y), and repeats its edge pixels `border` times around it.
    /// Throws when it does not fit.
    PictureId Put(int x, int y, PictureSource picture, int border = 0);
    void Remove(PictureId picture) { pictures.erase(picture); }

    /// For a Rasterizer: reads all pictures from the id `next` on, and then increases `next` past them. Calls `take`
    /// with the area of each picture and its rows from the bottom up. Logs and skips a damaged picture.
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
