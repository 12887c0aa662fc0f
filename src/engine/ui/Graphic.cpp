#include "engine/ui/Graphic.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Painter.h"

namespace engine {

COMPONENT(Graphic, BoxPart) {
    PROPERTY(color, GetColor, SetColor);
    PROPERTY(hitTarget, IsHitTarget, SetHitTarget);
}

void Graphic::SetColor(const Color& color) {
    ChangeLook(color_, color);
}

const UiMesh& Graphic::Mesh() {
    const Rect area = LocalRect();
    const Insets& padding = GetBox()->Padding();
    if (meshDirty_ || area != builtFor_ || padding != builtPadding_) {
        meshDirty_ = false;
        builtFor_ = area;
        builtPadding_ = padding;
        mesh_.Clear();
        BuildMesh(mesh_);
        bounds_ = mesh_.Bounds();
        if (cut_) cut_->edges.clear();
    }
    return mesh_;
}

void Graphic::Paint(Painter& painter) {
    ChangeLook(pixelsPerUnit_, painter.PixelsPerUnit());
    if (Mesh().IsEmpty()) return;
    if (!cut_ && painter.CutsMeshes()) cut_ = std::make_shared<CutMesh>();
    painter.Draw(mesh_, bounds_, LocalRect().Min(), cut_.get());
}

}  // namespace engine
