#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Color32.h"

namespace engine {

/// Ink coverage, one byte a pixel, rows from the top. `left` and `top` place the top-left pixel relative to the pen
/// on the baseline, y up.
struct GlyphImage {
    int width = 0;
    int height = 0;
    int left = 0;
    int top = 0;
    std::vector<uint8_t> coverage;
    std::vector<Color32> colors;  ///< of an emoji, which has no coverage

    uint8_t At(int x, int y) const { return coverage[static_cast<size_t>(y) * width + x]; }

    /// The shape with so many more pixels on every side. Drawn in another colour beneath the plain one, it is an
    /// outline. An emoji has none.
    GlyphImage Grown(float radius) const;
};

/// A scalable typeface, and the system's emoji for those that it lacks. It needs no running engine, so tools use it
/// too. One thread at a time for each object.
class Font {
public:
    /// The game's typeface, or the file that the environment variable TYRSK_FONT names.
    static std::string DefaultPath();

    /// Throws std::runtime_error when the file is missing or is no font.
    explicit Font(const std::string& path = DefaultPath());
    ~Font();

    /// Whether the typeface itself has it.
    bool Has(char32_t character) const;

    /// How far the character moves the pen, as a share of the font size.
    float Advance(char32_t character) const;

    /// One character at a font size in pixels.
    GlyphImage Render(char32_t character, float pixelSize) const;

    /// One line of plain UTF-8 text, cropped to its ink, and grown if there is to be an outline.
    GlyphImage RenderLine(std::string_view text, float pixelSize, float outline = 0) const;

private:
    struct Face;
    std::unique_ptr<Face> face;
};

}  // namespace engine
