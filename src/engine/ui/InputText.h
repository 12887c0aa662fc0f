#pragma once

#include <optional>

#include "engine/ui/Label.h"

namespace engine {

/// The label inside an InputField. It adds the caret and the selection, scrolls to keep the caret in sight and draws
/// nothing outside its box. Positions are byte offsets into its own text.
class InputText final : public Label {
public:
    struct Marks {
        size_t caret = 0;
        /// The selection, or what an input method is composing.
        size_t begin = 0;
        size_t end = 0;
        bool composing = false;

        bool operator==(const Marks&) const = default;
    };

    /// None while the field is not being edited.
    void SetMarks(const std::optional<Marks>& marks);
    void ShowCaret(bool shown) { ChangeLook(caretShown_, shown); }

    size_t PositionAt(Vec2 screenPoint) const;
    Rect CaretScreenRect() const;

    /// A field keeps its size whatever is typed into it.
    float PreferredWidth() const override { return 0; }
    float PreferredHeight(float) const override { return FontSize() * Style().format.lineSpacing; }

    Color caretColor;
    Color selectionColor{1, 1, 1, 0.25f};

private:
    void BuildMesh(UiMesh& mesh) override;

    const TextLayout& Layout() const { return Block().LayoutIn(TextRect()); }
    size_t GapOf(size_t position) const;
    /// How far the text has moved left and up.
    Vec2 Scroll() const;
    /// From a rectangle of the layout's space to local space.
    Rect Place(Vec2 topLeft, Vec2 size) const;
    Rect CaretRect() const;
    void AddMarkedRange(UiMesh& mesh) const;

    std::optional<Marks> marks_;
    bool caretShown_ = true;
    mutable Vec2 scroll_{0};
};

}  // namespace engine
