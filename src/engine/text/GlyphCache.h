#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/TexturePages.h"
#include "engine/text/Font.h"

namespace engine {

/// The image of a character on one of the interface's texture pages: in white, or an emoji in its own colours.
struct Glyph {
    PageRegionPtr region;  ///< null for a character without ink
    /// The bottom left corner relative to the pen on the baseline, in pixels, with y up.
    int left = 0;
    int bottom = 0;
    bool hasColors = false;
};

/// Caches the image of each character for every size at which it appears on the screen.
class GlyphCache : public zevrin::Singleton<GlyphCache> {
public:
    static constexpr float kLargestSize = 256;

    const Font& GetFont() const { return font; }

    /// Rounds sizes to quarters of a pixel. The glyph's pixels stay on their page while a copy of its `region` exists.
    Glyph Find(char32_t character, float pixelSize, float outline = 0);

    /// Whether more glyphs can be made in this frame without delaying it. Otherwise, a text that is not urgent should
    /// wait for a later frame.
    bool HasTime() const;

    size_t Count() const { return glyphs.size(); }

private:
    /// The cache removes unused glyphs whenever it has gained this many new ones. Otherwise, it would keep growing,
    /// because the chat always brings new characters.
    static constexpr size_t kSweepInterval = 4096;

    Font font;
    std::unordered_map<uint64_t, Glyph> glyphs;
    size_t nextSweep = kSweepInterval;
    int64_t frame = 0;
    int madeInFrame = 0;
};

}  // namespace engine
