#pragma once

#include <optional>
#include <string>

#include "engine/text/StyledText.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Rich text in a box: `<Text>`. Long lines wrap at the box's width, unless the style turns this off. In a row, in a
/// column or with an anchor, a box without a set size fits the text. StyledText has the text and its style, Graphic the
/// colour. The pointer passes through a label, unless its node has a pointer handler or the label is made a hit target.
class Label : public Graphic, public StyledText {
public:
    Label();

    /// The width of the text without wrapping. Widths and heights are always up to date, and 0 for an empty text.
    float PreferredWidth() const override { return Block().PreferredSize().x; }
    float PreferredHeight(float width) const override { return Block().PreferredSize(width).y; }
    /// The height at the box's present width.
    float PreferredHeight() const;

    /// Whether the text is larger than its box. False if the style allows this (TextOverflow::Allow).
    bool Overflows() const { return Block().Overflows(TextRect()); }

    /// Returns the id of the link at a screen point, if there is one.
    std::optional<std::string> LinkAt(Vec2 screenPoint) const;
    /// Returns a screen point on the first link with that id.
    std::optional<Vec2> FindLink(std::string_view id) const;

protected:
    void BuildMesh(UiMesh& mesh) override { AddText(mesh, {}); }
    void OnTextChanged() override;

    Rect TextRect() const { return GetBox()->ContentRect(); }
    /// Moves the glyphs by `shift`, in units of the layout.
    void AddText(UiMesh& mesh, Vec2 shift);

private:
    TextQuads glyphs;
};

}  // namespace engine
