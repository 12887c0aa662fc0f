#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/TexturePages.h"
#include "engine/text/Font.h"

namespace engine {

/// A character on one of the interface's texture pages: in white, or an emoji in its own colours.
struct Glyph {
    PageRegionPtr region;  ///< null for a character without ink
    /// The bottom left corner from the pen on the baseline, in pixels, y up.
    int left = 0;
    int bottom = 0;
    bool hasColors = false;
};

/// Rasterises each character once for every size at which it appears on the screen.
class GlyphCache : public zevrin::Singleton<GlyphCache> {
public:
    static constexpr float kLargestSize = 256;

    const Font& GetFont() const { return font; }

    /// Sizes count in quarters of a pixel. The glyph's pixels stay on their page for as long as its region is held.
    Glyph Find(char32_t character, float pixelSize, float outline = 0);

    /// Whether more can be made without holding up the frame. For a text that may as well appear a little later.
    bool HasTime() const;

    size_t Count() const { return glyphs.size(); }

private:
    /// Chat brings new characters without end, so those that nothing shows are dropped from time to time.
    static constexpr size_t kSweepInterval = 4096;

    Font font;
    std::unordered_map<uint64_t, Glyph> glyphs;
    size_t nextSweep = kSweepInterval;
    int64_t frame = 0;
    int madeInFrame = 0;
};

}  // namespace engine
