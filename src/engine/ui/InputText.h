#pragma once

#include <optional>

#include "engine/ui/Label.h"

namespace engine {

/// The label inside an InputField. Draws the caret and the selection, and scrolls to keep the caret visible. Clips the
/// text at the left and right of its box, and a multiline text also at the top and bottom. Positions are byte offsets
/// into the displayed text.
class InputText final : public Label {
public:
    struct Marks {
        size_t caret = 0;
        /// The selection, or the text that an input method is composing.
        size_t begin = 0;
        size_t end = 0;
        bool composing = false;

        bool operator==(const Marks&) const = default;
    };

    /// Pass `std::nullopt` while the field is not being edited.
    void SetMarks(const std::optional<Marks>& marks);
    void ShowCaret(bool shown) { ChangeLook(caretShown, shown); }

    size_t PositionAt(Vec2 screenPoint) const;
    Rect CaretScreenRect() const;

    /// The size of a field does not depend on its text.
    float PreferredWidth() const override { return 0; }
    float PreferredHeight(float) const override { return FontSize() * Style().format.lineSpacing; }

    Color caretColor;
    Color selectionColor{1, 1, 1, 0.25f};

private:
    void BuildMesh(UiMesh& mesh) override;

    const TextLayout& Layout() const { return Block().LayoutIn(TextRect()); }
    size_t GapOf(size_t position) const;
    /// How far the text is scrolled to the left and up.
    Vec2 Scroll() const;
    /// Converts a rectangle from the space of the TextLayout, where y points down, to local space.
    Rect Place(Vec2 topLeft, Vec2 size) const;
    Rect CaretRect() const;
    void AddMarkedRange(UiMesh& mesh) const;

    std::optional<Marks> marks;
    bool caretShown = true;
    mutable Vec2 scroll{0};
};

}  // namespace engine
