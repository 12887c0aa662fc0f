/*
 * Turns byte positions into caret, selection and scroll geometry, and screen points back into
 * positions. A position first becomes a gap between text items, then a point in the layout, which
 * Place maps to local space. The scroll offset is kept between calls, so drawing and hit testing
 * start from the same value.
 */
#include "engine/ui/InputText.h"

#include <algorithm>

#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"
#include "engine/ui/BoxElement.h"

namespace engine {

namespace {
constexpr float kCaretWidth = 2;
constexpr float kCompositionLine = 1;
}  // namespace

COMPONENT(InputText, Label) {
    FIELD(caretColor, selectionColor);
}

ELEMENT(InputText) {
    AddBox(element, SizeAttribute::Own);
    element.Add<InputText>();
}

void InputText::SetMarks(const std::optional<Marks>& marks) {
    // A caret that was hidden in its blink reappears as soon as the marks change.
    if (ChangeLook(this->marks, marks)) caretShown = true;
}

// Finds the first item that begins at or after the position, so a position inside an item goes to
// the gap behind it. With items beginning at 0, 1 and 4, position 2 gives gap 2.
size_t InputText::GapOf(size_t position) const {
    const std::vector<TextItem>& items = Layout().Text().items;
    return static_cast<size_t>(std::ranges::lower_bound(items, position, {}, &TextItem::begin) - items.begin());
}

Vec2 InputText::Scroll() const {
    if (!marks) return scroll = {};
    const TextLayout& layout = Layout();
    const Vec2 room = TextRect().Size() - Vec2{0, layout.LineHeight()};
    const Vec2 caret = layout.GapPosition(GapOf(marks->caret));
    const Vec2 first = layout.GapPosition(0);
    const Vec2 last = layout.GapPosition(layout.Places().size());

    // Do not scroll beyond the ends of the text. Apart from that, scroll only as far as needed to show the caret.
    scroll = glm::clamp(scroll, glm::min(first, Vec2(0)), glm::max(last - room, Vec2(0)));
    // With room for 100 units and the caret at 130, a scroll of 0 becomes 30. If the caret then
    // moves back to 20, the scroll becomes 20.
    scroll = glm::min(glm::max(scroll, caret - room), caret);
    scroll[Style().wrap ? 0 : 1] = 0;
    return scroll;
}

Rect InputText::Place(Vec2 topLeft, Vec2 size) const {
    const Vec2 origin = Block().TopLeftIn(TextRect());
    const Vec2 shown = topLeft - Scroll();
    // Local y points up, so the height is subtracted too, to reach the bottom edge.
    return {origin.x + shown.x, origin.y - shown.y - size.y, size.x, size.y};
}

Rect InputText::CaretRect() const {
    const Vec2 top = Layout().GapPosition(GapOf(marks ? marks->caret : 0));
    return Place(top - Vec2{kCaretWidth / 2, 0}, {kCaretWidth, Layout().LineHeight()});
}

Rect InputText::CaretScreenRect() const {
    const Rect caret = CaretRect();
    return Rect::FromMinMax(GetBox()->LocalToScreen(caret.Min()), GetBox()->LocalToScreen(caret.Max()));
}

size_t InputText::PositionAt(Vec2 screenPoint) const {
    const Vec2 offset = GetBox()->ScreenToLocal(screenPoint) - Block().TopLeftIn(TextRect());
    const size_t gap = Layout().GapAt(Vec2{offset.x, -offset.y} + Scroll());
    return gap > 0 ? Layout().Text().items[gap - 1].end : 0;
}

void InputText::AddMarkedRange(UiMesh& mesh) const {
    const TextLayout& layout = Layout();
    const float height = marks->composing ? kCompositionLine : layout.LineHeight();
    const Color32 color = Color32::From(marks->composing ? caretColor : selectionColor);
    for (const TextLayout::Line& line : layout.Lines()) {
        const size_t begin = std::max(line.begin, GapOf(marks->begin));
        const size_t end = std::min(line.end, GapOf(marks->end));
        if (begin >= end) continue;
        const Vec2 start = layout.GapPosition(begin);
        // The right edge comes from the last marked item, so the quad stays on this line wherever
        // the next gap is.
        const TextLayout::Place& last = layout.Places()[end - 1];
        mesh.AddQuad(Place(start + Vec2{0, layout.LineHeight() - height}, {last.x + last.advance - start.x, height}),
                     color);
    }
}

void InputText::BuildMesh(UiMesh& mesh) {
    if (marks) AddMarkedRange(mesh);
    const Vec2 scroll = Scroll();
    AddText(mesh, {-scroll.x, scroll.y});

    const Rect area = TextRect();
    mesh.Cut({1, 0}, area.x);
    mesh.Cut({-1, 0}, -area.Max().x);
    if (Style().wrap) {
        mesh.Cut({0, 1}, area.y);
        mesh.Cut({0, -1}, -area.Max().y);
    }
    // Added after the cuts, so the caret keeps its full width at the edge of the text area.
    if (marks && caretShown) {
        mesh.UseTexture(nullptr);
        mesh.AddQuad(CaretRect(), Color32::From(caretColor));
    }
}

}  // namespace engine
