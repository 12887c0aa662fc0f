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

/// An image in memory. As in image files, (0, 0) is the top left pixel. Works without a Runtime.
class Bitmap {
public:
    static constexpr int kMaxSide = 8192;

    Bitmap() = default;
    /// Throws when a side is negative or above kMaxSide.
    Bitmap(int width, int height, Color32 fill = {});

    /// Throws when the bytes are not a PNG file, are damaged, or give a side above kMaxSide.
    static Bitmap FromPng(std::span<const uint8_t> bytes);
    /// Returns the size given in the file's header. Throws when the bytes are too short for a header, or a side is
    /// above kMaxSide.
    static PixelRect MeasurePng(std::span<const uint8_t> bytes);
    /// Draws an SVG at `scale` pixels per SVG unit. Supports shapes, paths and gradients, but no text, filters or
    /// <use>. Throws when the text is not an SVG with a size.
    static Bitmap FromSvg(std::string_view svg, float scale = 1);

    std::vector<uint8_t> ToPng() const;
    /// Creates missing folders. Throws when the file cannot be written.
    void SavePng(const std::string& path) const;

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsEmpty() const { return pixels.empty(); }

    /// Does not check the coordinates.
    Color32& At(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
    Color32 At(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
    std::span<Color32> Pixels() { return pixels; }
    std::span<const Color32> Pixels() const { return pixels; }

    /// Copies `source` into this image, with its top left corner at (x, y). Ignores the parts that fall outside.
    void Copy(const Bitmap& source, int x, int y);
    /// Like Copy, but blends `source` over the existing pixels by its alpha.
    void Blend(const Bitmap& source, int x, int y);
    /// Returns a copy with `border` more pixels on every side, which repeat the edge pixels. Images that share a
    /// texture page need a border of one pixel. Otherwise, filtering mixes them with their neighbours.
    Bitmap Extruded(int border = 1) const;
    /// Gives transparent pixels the colour of a visible neighbour, so that filtering produces no dark edges.
    void BleedColors();
    void TurnUpsideDown();

    friend bool operator==(const Bitmap&, const Bitmap&) = default;

private:
    int width = 0;
    int height = 0;
    std::vector<Color32> pixels;
};

}  // namespace engine
