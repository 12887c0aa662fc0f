#include "engine/text/GlyphCache.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/scene/Time.h"

namespace engine {

namespace {

constexpr float kStepsPerPixel = 4;
/// After this many new glyphs in a frame, HasTime returns false.
constexpr int kMostInFrame = 64;
/// Blending gamma-encoded colours makes light text on a dark background too thin; this corrects it.
constexpr float kCoverageGamma = 0.8f;

uint64_t ToSteps(float pixels) {
    return pixels > 0 ? static_cast<uint64_t>(std::lround(std::min(pixels, GlyphCache::kLargestSize) * kStepsPerPixel))
                      : 0;
}

uint8_t AlphaOf(uint8_t coverage) {
    static const auto table = [] {
        std::array<uint8_t, 256> alphas{};
        for (size_t i = 0; i < alphas.size(); ++i) {
            alphas[i] = static_cast<uint8_t>(std::lround(255 * std::pow(static_cast<float>(i) / 255, kCoverageGamma)));
        }
        return alphas;
    }();
    return table[coverage];
}

/// Adds a transparent pixel on every side, so that the edges stay soft when the text is scaled or rotated.
Bitmap Framed(const GlyphImage& image) {
    Bitmap picture(image.width + 2, image.height + 2, {255, 255, 255, 0});
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            Color32& pixel = picture.At(x + 1, y + 1);
            if (image.colors.empty()) {
                pixel.a = AlphaOf(image.At(x, y));
            } else {
                pixel = image.colors[static_cast<size_t>(y) * image.width + x];
            }
        }
    }
    if (!image.colors.empty()) picture.BleedColors();
    return picture;
}

Glyph PutOnPage(const GlyphImage& image) {
    if (image.coverage.empty() && image.colors.empty()) return {};
    const PictureSource picture(image.width + 2, image.height + 2, [image] { return Framed(image); });
    return {TexturePages::Instance().Add(picture, PageGroup::Interface), image.left - 1, image.top - image.height - 1,
            !image.colors.empty()};
}

}  // namespace

bool GlyphCache::HasTime() const {
    return frame != Time::FrameCount() || madeInFrame < kMostInFrame;
}

Glyph GlyphCache::Find(char32_t character, float pixelSize, float outline) {
    const uint64_t sizeSteps = ToSteps(pixelSize);
    const uint64_t outlineSteps = ToSteps(outline);
    if (character <= U' ' || sizeSteps == 0) return {};

    const uint64_t plainKey = sizeSteps << 32 | character;
    const uint64_t key = outlineSteps << 48 | plainKey;
    if (const auto found = glyphs.find(key); found != glyphs.end()) return found->second;

    if (glyphs.size() >= nextSweep) {
        std::erase_if(glyphs, [](const auto& entry) { return entry.second.region.use_count() <= 1; });
        nextSweep = glyphs.size() + kSweepInterval;
    }
    madeInFrame = frame == Time::FrameCount() ? madeInFrame + 1 : 1;
    frame = Time::FrameCount();
    const GlyphImage plain = font.Render(character, static_cast<float>(sizeSteps) / kStepsPerPixel);
    Glyph& glyph = glyphs[key] = PutOnPage(plain.Grown(static_cast<float>(outlineSteps) / kStepsPerPixel));
    // The plain glyph is always drawn over its outline, so make it now.
    if (outlineSteps > 0 && !glyphs.contains(plainKey)) glyphs[plainKey] = PutOnPage(plain);
    return glyph;
}

}  // namespace engine
