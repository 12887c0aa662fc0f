#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/Math.h"
#include "engine/text/TextLayout.h"

namespace engine {

enum class TextAlign { Left, Center, Right };
enum class TextVerticalAlign { Top, Middle, Bottom };

/// The share of the spare room that goes before the text.
constexpr float ShareOf(TextAlign align) {
    return static_cast<float>(align) / 2;
}
constexpr float ShareOf(TextVerticalAlign align) {
    return static_cast<float>(align) / 2;
}

/// What happens to a text that is too large for its box.
enum class TextOverflow {
    Show,      ///< it is drawn whole, and counts as a fault of the layout
    Allow,     ///< it is drawn whole on purpose
    Ellipsis,  ///< it is cut and ends with "…"
    Shrink,    ///< it is made smaller, down to TextBlock::kSmallestSize
};

struct TextStyle {
    TextFormat format;
    TextAlign align = TextAlign::Left;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Middle;
    TextOverflow overflow = TextOverflow::Show;
    bool wrap = true;
    bool rich = true;
    float outline = 0;
    Color outlineColor{0.04f, 0.06f, 0.07f, 0.9f};
    /// The atlas in which <sprite=n> finds the sprite named n.
    std::string sprites = "theme/inline";

    bool operator==(const TextStyle&) const = default;
};

/// A piece of a drawn text. `area` is in whole pixels from the origin of the text's space, y up.
struct TextQuad {
    const Texture* texture;
    Rect area;
    UvRect uv;
    Color32 color;
};

/// Quads in painting order, and what keeps their pixels on the texture pages.
struct TextQuads {
    std::vector<TextQuad> quads;
    std::vector<std::shared_ptr<const void>> held;
};

/// A styled text in a box: what a label and a text in the world have in common. Points and boxes are in the owner's
/// space, y up. Work is put off until somebody asks for a result.
class TextBlock {
public:
    static constexpr float kSmallestSize = 12;

    const std::string& Text() const { return text; }
    const TextStyle& Style() const { return style; }
    /// The setters tell whether anything changed.
    bool SetText(std::string_view newText);
    bool SetStyle(const TextStyle& newStyle);

    /// The text without its tags.
    std::string PlainText() const { return Natural().Text().Plain(); }
    /// The size of the whole text; it wraps at `width` if the style wraps.
    Vec2 PreferredSize(float width = TextLayout::kUnbounded) const;

    /// The lines as they are shown in the box, and the place of the layout's origin.
    const TextLayout& LayoutIn(const Rect& box) const;
    Vec2 TopLeftIn(const Rect& box) const;

    /// Whether ink leaves the box although the style does not allow it.
    bool Overflows(const Rect& box) const;
    std::optional<std::string> LinkAt(const Rect& box, Vec2 point) const;

    /// Replaces `out` with the text as it looks at this density. `color` is for what has no colour tag; its alpha
    /// fades everything.
    void Build(const Rect& box, float pixelsPerUnit, const Color& color, TextQuads& out) const;

private:
    const TextLayout& Natural() const;
    float WrapWidth(float width) const { return style.wrap ? width : TextLayout::kUnbounded; }
    bool Fits(const TextLayout& layout, Vec2 size) const;
    void Fit(Vec2 size) const;

    std::string text;
    TextStyle style;

    mutable TextLayout natural;
    mutable bool parsed = false;
    /// The cut or shrunk text, while the natural one does not fit.
    mutable std::optional<TextLayout> fitted;
    mutable std::optional<Vec2> arrangedFor;
};

}  // namespace engine
