#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include <utf8proc.h>

#include <algorithm>
#include <array>
#include <climits>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <unordered_map>

#include "Zevrin.CoreModule/Utf16.h"
#include "Zevrin.CoreModule/Utils.h"
#include "engine/system/Files.h"
#include "engine/system/MappedFile.h"
#include "engine/system/Platform.h"

namespace engine {

namespace {

constexpr char kTypeface[] = "LXGWWenKai-Regular.ttf";
constexpr char kEmojiFont[] = "NotoColorEmoji.ttf";

/// Returns the path of a font: beside the program, or else where the system has installed it.
std::string FindFont(const std::string& name) {
    std::vector<std::string> folders = Platform::FontFolders();
    folders.insert(folders.begin(), zevrin::Utils::CurrentDirectory() + "/../fonts");
    for (const std::string& folder : folders) {
        if (std::string path = folder + "/" + name; Files::Exists(path)) return path;
    }
    return name;
}

/// FreeType measures in 64ths of a pixel.
FT_F26Dot6 ToSubpixels(float pixels) {
    return std::lround(pixels * 64);
}

GlyphImage CopyImage(const FT_GlyphSlotRec& glyph) {
    GlyphImage image{static_cast<int>(glyph.bitmap.width),
                     static_cast<int>(glyph.bitmap.rows),
                     glyph.bitmap_left,
                     glyph.bitmap_top,
                     {},
                     {}};
    image.coverage.reserve(static_cast<size_t>(image.width) * image.height);
    for (int y = 0; y < image.height && image.width > 0; ++y) {
        const uint8_t* row = glyph.bitmap.buffer + static_cast<ptrdiff_t>(y) * glyph.bitmap.pitch;
        image.coverage.insert(image.coverage.end(), row, row + image.width);
    }
    return image;
}

/// Scales a coloured bitmap whose colours are multiplied by their alpha.
GlyphImage CopyScaled(const FT_GlyphSlotRec& glyph, float scale) {
    const FT_Bitmap& bitmap = glyph.bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    const auto scaled = [scale](auto length) {
        return static_cast<int>(std::lround(static_cast<float>(length) * scale));
    };
    GlyphImage image{
        scaled(bitmap.width), scaled(bitmap.rows), scaled(glyph.bitmap_left), scaled(glyph.bitmap_top), {}, {}};
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            // Use the average of the source pixels that this pixel covers.
            const auto range = [](int i, int count, unsigned source) {
                const int begin = i * int(source) / count;
                return std::pair(begin, std::max(begin + 1, (i + 1) * int(source) / count));
            };
            const auto [left, right] = range(x, image.width, bitmap.width);
            const auto [top, bottom] = range(y, image.height, bitmap.rows);
            std::array<int, 4> sum{};
            for (int row = top; row < bottom; ++row) {
                const uint8_t* pixel = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch + left * 4;
                for (int i = 0; i < (right - left) * 4; ++i) sum[size_t(i % 4)] += pixel[i];
            }
            const auto& [blue, green, red, alpha] = sum;
            const auto channel = [&](int value) { return uint8_t(alpha > 0 ? value * 255 / alpha : 0); };
            image.colors.push_back(
                {channel(red), channel(green), channel(blue), uint8_t(alpha / ((right - left) * (bottom - top)))});
        }
    }
    return image;
}

/// Whether the character only changes the one before it, such as the skin colour of a hand. Glyphs are not combined, so
/// modifiers are not drawn.
bool IsModifier(char32_t character) {
    constexpr char32_t kFirstSkin = 0x1f3fb, kLastSkin = 0x1f3ff;
    const utf8proc_category_t category = utf8proc_category(int(character));
    return category == UTF8PROC_CATEGORY_MN || category == UTF8PROC_CATEGORY_ME || category == UTF8PROC_CATEGORY_CF ||
           (character >= kFirstSkin && character <= kLastSkin);
}

/// Combines images that have the same origin.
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

    GlyphImage whole{right - left, top - bottom, left, top, {}, {}};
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

GlyphImage GlyphImage::Grown(float radius) const {
    if (radius <= 0) return *this;
    if (coverage.empty()) return {};
    const int margin = static_cast<int>(std::ceil(radius));
    const int side = 2 * margin + 1;
    // Values for the pixels around an inked pixel. Each of them gets the inked pixel's coverage plus its value, which
    // decreases with the distance.
    std::vector<int> reach;
    for (int y = -margin; y <= margin; ++y) {
        for (int x = -margin; x <= margin; ++x) {
            reach.push_back(static_cast<int>(std::lround(255 * (radius - std::hypot(x, y)))));
        }
    }

    GlyphImage grown{width + 2 * margin, height + 2 * margin, left - margin, top + margin, {}, {}};
    grown.coverage.resize(static_cast<size_t>(grown.width) * grown.height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const int ink = At(x, y);
            if (ink == 0) continue;
            for (int row = 0; row < side; ++row) {
                uint8_t* pixel = &grown.coverage[static_cast<size_t>(y + row) * grown.width + x];
                for (int column = 0; column < side; ++column, ++pixel) {
                    *pixel = static_cast<uint8_t>(std::clamp<int>(ink + reach[row * side + column], *pixel, 255));
                }
            }
        }
    }
    return grown;
}

struct Font::Face {
    explicit Face(const std::string& path) : file(path), emojiFile(FindFont(kEmojiFont)) { FT_Init_FreeType(&library); }
    ~Face() { FT_Done_FreeType(library); }

    bool Has(char32_t character) const { return FT_Get_Char_Index(handle, character) != 0; }

    /// Loads a character that only the emoji font has, and returns that font's size in pixels. Returns 0 for any other
    /// character.
    float LoadEmoji(char32_t character, FT_Int32 flags) const {
        if (!emoji || Has(character) || FT_Get_Char_Index(emoji, character) == 0) return 0;
        return FT_Load_Char(emoji, character, flags | FT_LOAD_COLOR) ? 0 : emoji->size->metrics.y_ppem;
    }

    bool Open(const MappedFile& from, FT_Face& face) const {
        const auto size = static_cast<FT_Long>(from.Bytes().size());
        return FT_New_Memory_Face(library, from.Bytes().data(), size, 0, &face) == 0;
    }

    MappedFile file;
    MappedFile emojiFile;
    FT_Library library = nullptr;
    FT_Face handle = nullptr;
    FT_Face emoji = nullptr;
    std::unordered_map<char32_t, float> advances;
};

std::string Font::DefaultPath() {
    const char* chosen = std::getenv("TYRSK_FONT");
    return chosen && *chosen ? chosen : FindFont(kTypeface);
}

Font::Font(const std::string& path) : face(std::make_unique<Face>(path)) {
    if (!face->Open(face->file, face->handle) || !FT_IS_SCALABLE(face->handle)) {
        throw std::runtime_error("cannot open the font " + path);
    }
    if (face->Open(face->emojiFile, face->emoji)) FT_Select_Size(face->emoji, 0);
}

Font::~Font() = default;

bool Font::Has(char32_t character) const {
    return face->Has(character);
}

float Font::Advance(char32_t character) const {
    const auto [entry, isNew] = face->advances.try_emplace(character);
    if (!isNew || (!Has(character) && IsModifier(character))) return entry->second;
    if (const float size = face->LoadEmoji(character, FT_LOAD_BITMAP_METRICS_ONLY); size > 0) {
        entry->second = static_cast<float>(face->emoji->glyph->advance.x) / 64 / size;
    } else {
        FT_Fixed units = 0;
        FT_Get_Advance(face->handle, FT_Get_Char_Index(face->handle, character), FT_LOAD_NO_SCALE, &units);
        entry->second = static_cast<float>(units) / face->handle->units_per_EM;
    }
    return entry->second;
}

GlyphImage Font::Render(char32_t character, float pixelSize) const {
    if (!Has(character) && IsModifier(character)) return {};
    if (const float size = face->LoadEmoji(character, 0); size > 0) {
        return CopyScaled(*face->emoji->glyph, pixelSize / size);
    }
    // Hinting only in the vertical direction keeps horizontal strokes sharp, and keeps the advances the same at every
    // pixel density.
    if (FT_Set_Char_Size(face->handle, 0, ToSubpixels(pixelSize), 0, 0) ||
        FT_Load_Char(face->handle, character, FT_LOAD_RENDER | FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) {
        return {};
    }
    return CopyImage(*face->handle->glyph);
}

GlyphImage Font::RenderLine(std::string_view text, float pixelSize, float outline) const {
    std::vector<GlyphImage> glyphs;
    float pen = 0;
    for (size_t offset = 0; offset < text.size();) {
        const char32_t character = zevrin::NextCodePoint(text, offset);
        glyphs.push_back(Render(character, pixelSize));
        glyphs.back().left += static_cast<int>(std::lround(pen));
        pen += Advance(character) * pixelSize;
    }
    return Merge(glyphs).Grown(outline);
}

}  // namespace engine
