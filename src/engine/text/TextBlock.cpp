#include "engine/text/TextBlock.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/text/GlyphCache.h"

namespace engine {

namespace {

constexpr float kFitTolerance = 0.5f;
// As fractions of the font size.
constexpr float kUnderlineDrop = 0.2f;
constexpr float kUnderlineThickness = 0.06f;

/// Returns the total height of the empty space above the first line and below the last. This space may lie outside the
/// box.
float Leading(const TextLayout& layout) {
    return std::max(0.0f, layout.LineHeight() - layout.Format().size);
}

/// Converts arranged lines to quads. Rounds the characters' positions to whole pixels, so that they look sharp.
class QuadWriter {
public:
    QuadWriter(const TextLayout& layout, Vec2 topLeft, float density, const Color& color, TextQuads& out)
        : layout(layout),
          topLeft(topLeft),
          density(density),
          color(Color32::From(color)),
          fade{255, 255, 255, this->color.a},
          out(out) {}

    void WriteOutlines(const TextStyle& style) {
        const Color32 ink = Color32::From(style.outlineColor) * fade;
        ForEachItem([&](const TextItem& item, Vec2 pen, float) {
            if (item.kind != TextItem::Kind::Character) return;
            AddGlyph(item.character, pen, style.outline * density, ink * Color32{255, 255, 255, TagColor(item).a});
        });
    }

    void WriteFaces(const TextStyle& style) {
        ForEachItem([&](const TextItem& item, Vec2 pen, float advance) {
            const Color32 ink = item.color ? TagColor(item) * fade : color;
            if (item.kind == TextItem::Kind::Space) return;
            if (item.kind == TextItem::Kind::Character) AddGlyph(item.character, pen, 0, ink);
            if (item.kind == TextItem::Kind::Sprite) AddSprite(style.sprites, item.sprite, pen);
            if (item.underline && advance > 0) AddUnderline(pen, advance, ink);
        });
    }

private:
    static Color32 TagColor(const TextItem& item) {
        const uint32_t rgba = item.color.value_or(0xffffffff);
        return {uint8_t(rgba >> 24), uint8_t(rgba >> 16), uint8_t(rgba >> 8), uint8_t(rgba)};
    }

    float PixelSize() const { return layout.Format().size * density; }

    template <class Visit>
    void ForEachItem(Visit visit) const {
        for (size_t row = 0; row < layout.Lines().size(); ++row) {
            const TextLayout::Line& line = layout.Lines()[row];
            const float baseline = std::round((topLeft.y - layout.Baseline(row)) * density);
            const float end = layout.Places()[line.begin].x + line.width;
            for (size_t i = line.begin; i < line.end; ++i) {
                const TextLayout::Place& place = layout.Places()[i];
                const float left = std::round((topLeft.x + place.x) * density);
                const float right = std::round((topLeft.x + std::min(place.x + place.advance, end)) * density);
                visit(layout.Text().items[i], Vec2{left, baseline}, right - left);
            }
        }
    }

    void AddGlyph(char32_t character, Vec2 pen, float outline, Color32 ink) {
        // Glyphs above the cache's largest size are stretched.
        const float stretch = std::max(1.0f, PixelSize() / GlyphCache::kLargestSize);
        Glyph glyph = GlyphCache::Instance().Find(character, PixelSize() / stretch, outline / stretch);
        if (!glyph.region) return;
        if (glyph.hasColors) ink = {255, 255, 255, ink.a};
        const PixelRect& pixels = glyph.region->Area();
        const Rect area{pen.x + float(glyph.left) * stretch, pen.y + float(glyph.bottom) * stretch,
                        float(pixels.width) * stretch, float(pixels.height) * stretch};
        out.quads.push_back({&glyph.region->GetTexture(), area, glyph.region->Uv(), ink});
        out.held.push_back(std::move(glyph.region));
    }

    /// Leaves a gap if the atlas has no sprite with this number, because players can type any number into the chat.
    void AddSprite(const std::string& atlas, int32_t number, Vec2 pen) {
        SpritePtr sprite = Assets::Find<Sprite>(atlas + ":" + std::to_string(number));
        if (!sprite) return;
        const float side = std::round(layout.SpriteSize() * density);
        const Vec2 size = sprite->Size() * (side / std::max(sprite->Size().x, sprite->Size().y));
        const float centre = pen.y + (layout.Baseline(0) - layout.LineHeight() / 2) * density;
        const Rect area{pen.x + std::round((side - size.x) / 2), std::round(centre - size.y / 2), size.x, size.y};
        out.quads.push_back({&sprite->GetTexture(), area, sprite->OuterUv(), fade});
        out.held.push_back(std::move(sprite));
    }

    void AddUnderline(Vec2 pen, float advance, Color32 ink) {
        const PageRegion& white = TexturePages::Instance().White();
        const float thickness = std::max(1.0f, std::round(PixelSize() * kUnderlineThickness));
        const Rect area{pen.x, pen.y - std::round(PixelSize() * kUnderlineDrop) - thickness, advance, thickness};
        out.quads.push_back({&white.GetTexture(), area, white.Uv(), ink});
    }

    const TextLayout& layout;
    Vec2 topLeft;
    float density;
    Color32 color;
    Color32 fade;
    TextQuads& out;
};

}  // namespace

bool TextBlock::SetText(std::string_view newText) {
    if (text == newText) return false;
    text = newText;
    parsed = false;
    return true;
}

bool TextBlock::SetStyle(const TextStyle& newStyle) {
    if (style == newStyle) return false;
    style = newStyle;
    parsed = false;
    return true;
}

const TextLayout& TextBlock::Natural() const {
    if (!parsed) {
        natural.SetText(GlyphCache::Instance().GetFont(), text, style.rich, style.format);
        arrangedFor.reset();
        parsed = true;
    }
    return natural;
}

Vec2 TextBlock::PreferredSize(float width) const {
    return Natural().Measure(WrapWidth(width));
}

bool TextBlock::Fits(const TextLayout& layout, Vec2 size) const {
    const Vec2 needed = layout.Measure(WrapWidth(size.x));
    return needed.x <= size.x + kFitTolerance && needed.y - Leading(layout) <= size.y + kFitTolerance;
}

void TextBlock::Fit(Vec2 size) const {
    fitted.reset();
    const bool adapts = style.overflow == TextOverflow::Ellipsis || style.overflow == TextOverflow::Shrink;
    if (!adapts || Fits(natural, size)) return;

    const Font& font = GlyphCache::Instance().GetFont();
    fitted = natural;
    if (style.overflow == TextOverflow::Ellipsis) {
        const float lines = style.wrap ? (size.y + Leading(natural) + kFitTolerance) / natural.LineHeight() : 1;
        fitted->Ellipsize(font, size.x, lines > 1 ? static_cast<size_t>(lines) : 1);
        return;
    }
    for (TextFormat format = style.format; format.size > kSmallestSize && !Fits(*fitted, size);) {
        format.size = std::max(kSmallestSize, format.size - 1);
        fitted->SetText(font, text, style.rich, format);
    }
}

const TextLayout& TextBlock::LayoutIn(const Rect& box) const {
    Natural();
    const Vec2 size{box.width, box.height};
    if (arrangedFor != size) {
        arrangedFor = size;
        Fit(size);
        (fitted ? *fitted : natural).Arrange(WrapWidth(size.x), size.x, SpaceFractionBefore(style.align));
    }
    return fitted ? *fitted : natural;
}

Vec2 TextBlock::TopLeftIn(const Rect& box) const {
    const TextLayout& layout = LayoutIn(box);
    const float height = std::max(layout.Size().y, layout.LineHeight());
    return {box.x, box.y + box.height - (box.height - height) * SpaceFractionBefore(style.verticalAlign)};
}

bool TextBlock::Overflows(const Rect& box) const {
    return style.overflow != TextOverflow::Allow && !Fits(LayoutIn(box), {box.width, box.height});
}

std::optional<std::string> TextBlock::LinkAt(const Rect& box, Vec2 point) const {
    const Vec2 topLeft = TopLeftIn(box);
    const std::string* link = LayoutIn(box).LinkAt({point.x - topLeft.x, topLeft.y - point.y});
    return link ? std::optional(*link) : std::nullopt;
}

void TextBlock::Build(const Rect& box, float pixelsPerUnit, const Color& color, TextQuads& out) const {
    out.quads.clear();
    out.held.clear();
    QuadWriter writer(LayoutIn(box), TopLeftIn(box), pixelsPerUnit, color, out);
    // Draw all outlines first. Otherwise, each would cover the edge of the character before it.
    if (style.outline > 0) writer.WriteOutlines(style);
    writer.WriteFaces(style);
}

}  // namespace engine
