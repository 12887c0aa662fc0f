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

/// The fraction of the unused space that is before the text.
constexpr float SpaceFractionBefore(TextAlign align) {
    return static_cast<float>(align) / 2;
}
constexpr float SpaceFractionBefore(TextVerticalAlign align) {
    return static_cast<float>(align) / 2;
}

/// What happens when a text is too large for its box.
enum class TextOverflow {
    Show,      ///< the whole text is drawn, and this counts as an error in the layout
    Allow,     ///< the whole text is drawn, on purpose
    Ellipsis,  ///< the text is cut, and ends with "…"
    Shrink,    ///< the font size is reduced, down to TextBlock::kSmallestSize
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
    /// The atlas of the inline sprites. The tag <sprite=5> shows its sprite with the name "5".
    std::string sprites = "theme/inline";

    bool operator==(const TextStyle&) const = default;
};

/// A rectangle of a drawn text. `area` is in pixels from the origin of the text's space, with y up.
struct TextQuad {
    const Texture* texture;
    Rect area;
    UvRect uv;
    Color32 color;
};

/// Quads in drawing order. `held` keeps their pixels on the texture pages.
struct TextQuads {
    std::vector<TextQuad> quads;
    std::vector<std::shared_ptr<const void>> held;
};

/// A styled text in a box. Labels and texts in the world both use it. Points and boxes are in the owner's space, with y
/// up. All work is delayed until a result is needed.
class TextBlock {
public:
    static constexpr float kSmallestSize = 12;

    const std::string& Text() const { return text; }
    const TextStyle& Style() const { return style; }
    /// The setters return whether anything has changed.
    bool SetText(std::string_view newText);
    bool SetStyle(const TextStyle& newStyle);

    /// The text without its tags.
    std::string PlainText() const { return Natural().Text().Plain(); }
    /// The size of the whole text. It wraps at `width` if the style allows wrapping.
    Vec2 PreferredSize(float width = TextLayout::kUnbounded) const;

    /// The lines as they are shown in the box, and the position of their top left corner.
    const TextLayout& LayoutIn(const Rect& box) const;
    Vec2 TopLeftIn(const Rect& box) const;

    /// Whether the text exceeds the box although the style does not allow it.
    bool Overflows(const Rect& box) const;
    std::optional<std::string> LinkAt(const Rect& box, Vec2 point) const;

    /// Replaces `out` with the quads of the text at this pixel density. `color` is the colour of text without a colour
    /// tag. Its alpha applies to everything.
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
    /// The truncated or scaled-down layout. Empty while `natural` is shown.
    mutable std::optional<TextLayout> fitted;
    mutable std::optional<Vec2> arrangedFor;
};

}  // namespace engine
