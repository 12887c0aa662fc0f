#include "engine/ui/Panel.h"

#include "engine/scene/Declare.h"
#include "engine/ui/RoundedRect.h"

namespace engine {

COMPONENT(Panel, Image) {
    PROPERTY(radius, Radius, SetRadius);
    PROPERTY(bottomColor, BottomColor, SetBottomColor);
    PROPERTY(border, BorderColor, SetBorderColor);
    PROPERTY(borderWidth, BorderWidth, SetBorderWidth);
    PROPERTY(glow, GlowColor, SetGlowColor);
    PROPERTY(glowWidth, GlowWidth, SetGlowWidth);
}

bool Panel::Covers(Vec2 point) const {
    return RoundedRect{LocalRect(), radius}.Contains(point);
}

void Panel::BuildMesh(UiMesh& mesh) {
    if (FillAmount() <= 0) return;
    // Shorten a partly filled bar instead of cutting it, so that its end stays round. Whole pixels keep the edges
    // sharp.
    const Rect filled = FilledRect();
    const Vec2 size = glm::round(filled.Size() * PixelsPerUnit());
    const Vec2 kept = glm::max(size, glm::sign(filled.Size())) / PixelsPerUnit();
    const Color& top = GetColor();
    const RoundedRect::Look look{
        top, bottomColor == Color::kClear ? top : bottomColor, borderWidth, borderColor, glowWidth, glowColor};
    RoundedRect{{filled.x, filled.y, kept.x, kept.y}, radius}.AddTo(mesh, look, PixelsPerUnit());
    if (IsGrey()) {
        for (Vertex& vertex : mesh.Vertices()) vertex.color = Greyed(vertex.color);
    }
    AddSprite(mesh, Color::kWhite);
    if (IsRadial() || GetSprite()) CutToFill(mesh);
}

}  // namespace engine
