/*
 * Draws a text block in the scene from quads that are built for a certain size in pixels and kept
 * between frames. Draw rebuilds them when the size on the screen has changed and the glyph cache
 * has time; until then it stretches the old ones. Changes of text or colour discard the quads.
 * Upright text at its built size is aligned to whole pixels, and all other text goes through the
 * full transform.
 */
#include "engine/text/WorldText.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Prefetch.h"
#include "engine/text/GlyphCache.h"

namespace engine {

namespace {

constexpr float kPointsPerUnit = Sprite::kPointsPerWorldUnit;
/// How far a text may be rotated or distorted, as a fraction of its size, and still be aligned to whole pixels.
constexpr float kUprightTolerance = 0.01f;
/// How many pixels the size may differ from the built size before the glyphs are rebuilt.
constexpr float kSizeTolerance = 0.6f;

}  // namespace

COMPONENT(WorldText, Renderer) {
    STYLED_TEXT_FIELDS();
    PROPERTY(color, GetColor, SetColor);
}

ELEMENT(WorldText) {
    element.Add<WorldText>();
}

WorldText::WorldText() {
    SetSortingLayer(SortingLayer::Scnui);
    SetStyle({.align = TextAlign::Center, .sprites = "theme/names"});
}

void WorldText::SetColor(const Color& color) {
    if (color == this->color) return;
    this->color = color;
    // The colour is stored in the quads, so they must be built again. The bounds do not depend on
    // it.
    ForgetGlyphs();
}

void WorldText::OnTextChanged() {
    ForgetGlyphs();
    bounds = {};
}

void WorldText::ForgetGlyphs() {
    // Draw wants a size of at least 1, which is further from 0 than the tolerance, so this forces
    // a rebuild.
    builtSize = 0;
    glyphs.quads.clear();
}

Vec2 WorldText::PreferredSize() const {
    return Block().PreferredSize() / kPointsPerUnit;
}

Rect WorldText::TextRect() const {
    const Vec2 size = Block().PreferredSize();
    // The origin is the anchor of the alignment. A centred, middle-aligned text of 200 by 50
    // starts at (-100, -25). With Top, y is -50, so the text hangs below the origin.
    return {-size.x * SpaceFractionBefore(Style().align), -size.y * (1 - SpaceFractionBefore(Style().verticalAlign)),
            size.x, size.y};
}

Bounds WorldText::LocalBounds() const {
    if (bounds.IsEmpty() && !Text().empty()) {
        const Rect area = TextRect();
        const float margin = Style().outline + 1;
        bounds = Bounds::Of(
            Rect::FromMinMax((area.Min() - margin) / kPointsPerUnit, (area.Max() + margin) / kPointsPerUnit));
    }
    return bounds;
}

void WorldText::Draw(DrawList& list, const ScreenTransform& toScreen) {
    // The width and the height of one font size on the screen, as vectors in pixels.
    const float em = FontSize() / kPointsPerUnit;
    const Vec2 origin = toScreen(Vec2{0, 0});
    const Vec2 across = toScreen(Vec2{em, 0}) - origin;
    const Vec2 up = toScreen(Vec2{0, em}) - origin;
    const float pixelSize = std::max(glm::length(across), glm::length(up));
    if (!(pixelSize >= 1)) return;

    const float wanted = std::min(pixelSize, GlyphCache::kLargestSize);
    bool hasSize = std::abs(wanted - builtSize) <= kSizeTolerance;
    if (!hasSize && GlyphCache::Instance().HasTime()) {
        // Rounding changes the size by at most 0.5, which is within the tolerance of 0.6. A size
        // of 20.5 is built as 21 and is not rebuilt in the next frame.
        builtSize = std::round(wanted);
        Block().Build(TextRect(), builtSize / FontSize(), color, glyphs);
        hasSize = true;
    }
    // This also covers discarded quads that could not be rebuilt yet, whose builtSize of 0 must
    // not reach the division below.
    if (glyphs.quads.empty()) return;

    // The sum of all deviations from an upright, unmirrored text of the wanted size. Text above
    // the largest glyph size fails this test too, and is enlarged by the transform.
    const float lean = std::abs(across.y) + std::abs(up.x) + std::abs(across.x - wanted) + std::abs(up.y - wanted);
    if (hasSize && lean <= pixelSize * kUprightTolerance) return DrawUpright(list, glm::round(origin));

    const ScreenTransform fromPixels = toScreen.Scaled(em / builtSize);
    for (const TextQuad& quad : glyphs.quads)
        fromPixels.WriteQuad(list.AddQuads(quad.texture, 1), quad.area, quad.uv, quad.color);
}

void WorldText::PrefetchForDraw() const {
    PrefetchItems(glyphs.quads);
}

void WorldText::DrawUpright(DrawList& list, Vec2 origin) const {
    const std::vector<TextQuad>& quads = glyphs.quads;
    // Neighbouring quads with the same texture are added together. Quads are not sorted by
    // texture, because their order is the drawing order.
    for (size_t begin = 0, end = 0; begin < quads.size(); begin = end) {
        while (end < quads.size() && quads[end].texture == quads[begin].texture) ++end;
        Vertex* vertices = list.AddQuads(quads[begin].texture, end - begin);
        for (size_t i = begin; i < end; ++i) {
            const auto [texture, area, uv, color] = quads[i];
            const Vec2 min = origin + Vec2(area.x, area.y), max = min + Vec2(area.width, area.height);
            *vertices++ = {min, {uv.left, uv.bottom}, color};
            *vertices++ = {{min.x, max.y}, {uv.left, uv.top}, color};
            *vertices++ = {max, {uv.right, uv.top}, color};
            *vertices++ = {{max.x, min.y}, {uv.right, uv.bottom}, color};
        }
    }
}

}  // namespace engine
