#pragma once

#include <optional>
#include <string>

#include "engine/text/StyledText.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Rich text in a box: `<Text>`. It wraps at the box's width. In a row, in a column or with an anchor, a box without a
/// set size fits the text. StyledText has the text and its style, Graphic the colour. The pointer passes through a
/// label, unless its node has a pointer handler.
class Label : public Graphic, public StyledText {
public:
    Label();

    /// The width of the text without wrapping. Widths and heights are always up to date, and 0 for an empty text.
    float PreferredWidth() const override { return Block().PreferredSize().x; }
    float PreferredHeight(float width) const override { return Block().PreferredSize(width).y; }
    /// The height at the box's present width.
    float PreferredHeight() const;

    /// Whether the text exceeds its box. False when its style allows this.
    bool Overflows() const { return Block().Overflows(TextRect()); }

    /// The id of the link at a screen point.
    std::optional<std::string> LinkAt(Vec2 screenPoint) const;
    /// Returns a screen point on the first link with that id.
    std::optional<Vec2> FindLink(std::string_view id) const;

protected:
    void BuildMesh(UiMesh& mesh) override { AddText(mesh, {}); }
    void OnTextChanged() override;

    Rect TextRect() const { return GetBox()->ContentRect(); }
    /// Adds the glyphs, moved by `shift`.
    void AddText(UiMesh& mesh, Vec2 shift);

private:
    TextQuads glyphs_;
};

}  // namespace engine
