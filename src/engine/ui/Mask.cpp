/*
 * Clips drawing and pointer hits to the same rounded box. PaintParts removes the clip after the
 * children, so nothing here ends it.
 */
#include "engine/ui/Mask.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Painter.h"
#include "engine/ui/RoundedRect.h"

namespace engine {

COMPONENT(Mask, BoxPart) {
    FIELD(radius);
}

void Mask::BeginPaint(Painter& painter) {
    painter.Clip(GetBox()->LocalRect(), radius);
}

bool Mask::AdmitsPointer(Vec2 point) const {
    return RoundedRect{GetBox()->LocalRect(), radius}.Contains(point);
}

}  // namespace engine
