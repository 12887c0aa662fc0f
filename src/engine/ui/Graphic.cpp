#include "engine/ui/Graphic.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Painter.h"

namespace engine {

COMPONENT(Graphic, BoxPart) {
    PROPERTY(color, GetColor, SetColor);
    PROPERTY(hitTarget, IsHitTarget, SetHitTarget);
}

void Graphic::SetColor(const Color& color) {
    ChangeLook(this->color, color);
}

const UiMesh& Graphic::Mesh() {
    const Rect area = LocalRect();
    const Insets& padding = GetBox()->Padding();
    if (meshDirty || area != builtFor || padding != builtPadding) {
        meshDirty = false;
        builtFor = area;
        builtPadding = padding;
        mesh.Clear();
        BuildMesh(mesh);
        bounds = mesh.Bounds();
        if (cut) cut->edges.clear();
    }
    return mesh;
}

void Graphic::Paint(Painter& painter) {
    ChangeLook(pixelsPerUnit, painter.PixelsPerUnit());
    if (Mesh().IsEmpty()) return;
    if (!cut && painter.CutsMeshes()) cut = std::make_shared<CutMesh>();
    painter.Draw(mesh, bounds, LocalRect().Min(), cut.get());
}

}  // namespace engine
