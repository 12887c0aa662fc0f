#pragma once

#include <optional>
#include <string>

#include "engine/text/StyledText.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Rich text in a box: `<Text>`. It wraps at the box's width, and a box without a size fits it. The text and its
/// style are in StyledText, the colour in Graphic. It lets the pointer through, unless its node handles it.
class Label : public Graphic, public StyledText {
public:
    Label();

    /// The width of the text if it is not wrapped. Always up to date, as the heights are; all are 0 for no text.
    float PreferredWidth() const override { return Block().PreferredSize().x; }
    float PreferredHeight(float width) const override { return Block().PreferredSize(width).y; }
    /// At the width that the box has.
    float PreferredHeight() const;

    /// Whether the text does not fit its box and the style has no answer to that.
    bool Overflows() const { return Block().Overflows(TextRect()); }

    /// The id of the link at a screen point.
    std::optional<std::string> LinkAt(Vec2 screenPoint) const;
    /// A screen point on the first link of that id.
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
