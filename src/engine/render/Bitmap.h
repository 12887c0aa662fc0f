#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Color32.h"

namespace engine {

/// A rectangle of whole pixels.
struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;

    bool IsEmpty() const { return width <= 0 || height <= 0; }
    PixelRect Grown(int by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

/// A picture in memory. As in image files, (0, 0) is the top left pixel. Needs no runtime.
class Bitmap {
public:
    static constexpr int kMaxSide = 8192;

    Bitmap() = default;
    /// Throws when a side is negative or above kMaxSide.
    Bitmap(int width, int height, Color32 fill = {});

    /// Throws when the bytes are no PNG, are damaged, or claim a side above kMaxSide.
    static Bitmap FromPng(std::span<const uint8_t> bytes);
    /// The size that the header claims. Throws when there is no header, or a side is above kMaxSide.
    static PixelRect MeasurePng(std::span<const uint8_t> bytes);
    /// Rasterises at `scale` pixels to the SVG unit: shapes, paths and gradients, but no text, filters or <use>.
    /// Throws when the text is no SVG with a size.
    static Bitmap FromSvg(std::string_view svg, float scale = 1);

    std::vector<uint8_t> ToPng() const;
    /// Makes missing folders. Throws when the file cannot be written.
    void SavePng(const std::string& path) const;

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsEmpty() const { return pixels.empty(); }

    /// Unchecked.
    Color32& At(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
    Color32 At(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
    std::span<Color32> Pixels() { return pixels; }
    std::span<const Color32> Pixels() const { return pixels; }

    /// Replaces the pixels under `source`, whose top left corner goes to (x, y). What falls outside is dropped.
    void Copy(const Bitmap& source, int x, int y);
    /// As Copy, but lays `source` over what is there by its alpha.
    void Blend(const Bitmap& source, int x, int y);
    /// A copy with `border` more pixels on every side, which repeat the edge. Pictures that share a page need
    /// one such pixel, or filtering mixes them with their neighbours.
    Bitmap Extruded(int border = 1) const;
    /// Gives clear pixels the colour of a visible neighbour, so that filtering draws no dark fringe.
    void BleedColors();
    void TurnUpsideDown();

    friend bool operator==(const Bitmap&, const Bitmap&) = default;

private:
    int width = 0;
    int height = 0;
    std::vector<Color32> pixels;
};

}  // namespace engine
