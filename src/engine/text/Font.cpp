#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <unordered_map>

#include "Zevrin.CoreModule/Utf16.h"

namespace engine {

namespace {

constexpr const char* kInstalledFont = "/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Regular.ttf";

/// FreeType counts in 64ths of a pixel.
FT_F26Dot6 ToSubpixels(float pixels) {
    return std::lround(pixels * 64);
}

GlyphImage CopyImage(const FT_BitmapGlyphRec& glyph) {
    GlyphImage image{
        static_cast<int>(glyph.bitmap.width), static_cast<int>(glyph.bitmap.rows), glyph.left, glyph.top, {}};
    image.coverage.reserve(static_cast<size_t>(image.width) * image.height);
    for (int y = 0; y < image.height && image.width > 0; ++y) {
        const uint8_t* row = glyph.bitmap.buffer + static_cast<ptrdiff_t>(y) * glyph.bitmap.pitch;
        image.coverage.insert(image.coverage.end(), row, row + image.width);
    }
    return image;
}

/// The union of images that share one origin.
GlyphImage Merge(const std::vector<GlyphImage>& parts) {
    int left = INT_MAX, right = INT_MIN, top = INT_MIN, bottom = INT_MAX;
    for (const GlyphImage& part : parts) {
        if (part.coverage.empty()) continue;
        left = std::min(left, part.left);
        right = std::max(right, part.left + part.width);
        top = std::max(top, part.top);
        bottom = std::min(bottom, part.top - part.height);
    }
    if (left > right) return {};

    GlyphImage whole{right - left, top - bottom, left, top, {}};
    whole.coverage.resize(static_cast<size_t>(whole.width) * whole.height);
    for (const GlyphImage& part : parts) {
        for (int y = 0; y < part.height; ++y) {
            for (int x = 0; x < part.width; ++x) {
                uint8_t& pixel =
                    whole.coverage[static_cast<size_t>(top - part.top + y) * whole.width + part.left - left + x];
                pixel = std::max(pixel, part.At(x, y));
            }
        }
    }
    return whole;
}

}  // namespace

struct Font::Face {
    ~Face() {
        if (stroker) FT_Stroker_Done(stroker);
        if (library) FT_Done_FreeType(library);
    }

    /// Rasterises the loaded glyph, or a stroke of `radius` pixels along its contours.
    GlyphImage Rasterise(float radius) const {
        FT_Glyph glyph = nullptr;
        if (FT_Get_Glyph(handle->glyph, &glyph)) return {};
        if (radius > 0) {
            FT_Stroker_Set(stroker, ToSubpixels(radius), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_Stroke(&glyph, stroker, true);
        }
        GlyphImage image;
        if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
            image = CopyImage(*reinterpret_cast<FT_BitmapGlyph>(glyph));
        }
        FT_Done_Glyph(glyph);
        return image;
    }

    FT_Library library = nullptr;
    FT_Face handle = nullptr;
    FT_Stroker stroker = nullptr;
    std::unordered_map<char32_t, float> advances;
};

std::string Font::DefaultPath() {
    const char* chosen = std::getenv("TYRSK_FONT");
    return chosen && *chosen ? chosen : kInstalledFont;
}

Font::Font(const std::string& path) : face(std::make_unique<Face>()) {
    if (FT_Init_FreeType(&face->library) || FT_New_Face(face->library, path.c_str(), 0, &face->handle) ||
        !FT_IS_SCALABLE(face->handle) || FT_Stroker_New(face->library, &face->stroker)) {
        throw std::runtime_error("cannot open the font " + path + " (is fonts-lxgw-wenkai installed?)");
    }
}

Font::~Font() = default;

bool Font::Has(char32_t character) const {
    return FT_Get_Char_Index(face->handle, character) != 0;
}

float Font::Advance(char32_t character) const {
    const auto [entry, isNew] = face->advances.try_emplace(character);
    if (isNew) {
        FT_Fixed units = 0;
        FT_Get_Advance(face->handle, FT_Get_Char_Index(face->handle, character), FT_LOAD_NO_SCALE, &units);
        entry->second = static_cast<float>(units) / face->handle->units_per_EM;
    }
    return entry->second;
}

GlyphImage Font::Render(char32_t character, float pixelSize, float outline) const {
    // Hinting only up and down keeps horizontal strokes crisp and leaves advances the same at every density.
    if (FT_Set_Char_Size(face->handle, 0, ToSubpixels(pixelSize), 0, 0) ||
        FT_Load_Char(face->handle, character, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) {
        return {};
    }
    if (outline <= 0) return face->Rasterise(0);
    return Merge({face->Rasterise(outline), face->Rasterise(0)});
}

GlyphImage Font::RenderLine(std::string_view text, float pixelSize, float outline) const {
    std::vector<GlyphImage> glyphs;
    float pen = 0;
    for (size_t offset = 0; offset < text.size();) {
        const char32_t character = zevrin::NextCodePoint(text, offset);
        glyphs.push_back(Render(character, pixelSize, outline));
        glyphs.back().left += static_cast<int>(std::lround(pen));
        pen += Advance(character) * pixelSize;
    }
    return Merge(glyphs);
}

}  // namespace engine
