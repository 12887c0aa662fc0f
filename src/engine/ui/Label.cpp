/*
 * Connects the text layout, whose y points down, with the box, the screen and the mesh. Queries
 * about links convert points between these spaces. A text change marks the mesh and the size
 * dirty, and AddText later builds the glyph quads again.
 */
#include "engine/ui/Label.h"

#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"
#include "engine/ui/BoxElement.h"
#include "engine/ui/Button.h"

namespace engine {

COMPONENT(Label, Graphic) {
    STYLED_TEXT_FIELDS();
}

ELEMENT(Text) {
    AddBox(element, SizeAttribute::Own);
    element.Add<Label>();
}

Label::Label() {
    SetHitTarget(false);
}

float Label::PreferredHeight() const {
    // The width read below can be out of date until the box is laid out.
    GetBox()->LayOutNow();
    return PreferredHeight(TextRect().width);
}

std::optional<std::string> Label::LinkAt(Vec2 screenPoint) const {
    return Block().LinkAt(TextRect(), GetBox()->ScreenToLocal(screenPoint));
}

std::optional<Vec2> Label::FindLink(std::string_view id) const {
    const TextLayout& layout = Block().LayoutIn(TextRect());
    const RichText& text = layout.Text();
    for (size_t i = 0; i < text.items.size(); ++i) {
        if (text.items[i].link < 0 || text.links[text.items[i].link].id != id) continue;
        // The middle of the link's first item, not of the whole link, so the point is on the link
        // even if it wraps onto another line.
        const Vec2 centre = layout.GapPosition(i) + Vec2{layout.Places()[i].advance, layout.LineHeight()} / 2.0f;
        return GetBox()->LocalToScreen(Block().TopLeftIn(TextRect()) + Vec2{centre.x, -centre.y});
    }
    return std::nullopt;
}

void Label::OnTextChanged() {
    MarkMeshDirty();
    MarkSizeDirty();
    const Node* parent = GetNode()->Parent();
    if (Button* button = parent ? parent->Get<Button>() : nullptr) button->OnCaptionChanged(PlainText());
}

void Label::AddText(UiMesh& mesh, Vec2 shift) {
    // The corner of the box is drawn on a whole pixel. Glyphs at whole-pixel distances from it are therefore sharp.
    const Vec2 corner = LocalRect().Min();
    const Vec2 start = TextRect().Min() - corner + shift;
    // Build works in pixels from the corner, so the quads are divided by PixelsPerUnit before the
    // corner is added back.
    Block().Build({start.x, start.y, TextRect().width, TextRect().height}, PixelsPerUnit(), GetColor(), glyphs);
    for (const TextQuad& quad : glyphs.quads) {
        mesh.UseTexture(quad.texture);
        mesh.AddQuad(
            Rect::FromMinMax(corner + quad.area.Min() / PixelsPerUnit(), corner + quad.area.Max() / PixelsPerUnit()),
            quad.color, quad.uv);
    }
}

}  // namespace engine
