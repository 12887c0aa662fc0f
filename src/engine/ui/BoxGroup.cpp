#include "engine/ui/BoxGroup.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Painter.h"

namespace engine {

COMPONENT(BoxGroup, BoxPart) {
    FIELD(alpha, takesPointer);
}

void BoxGroup::BeginPaint(Painter& painter) {
    painter.Tint(Color::kWhite.WithAlpha(Clamp01(alpha)));
}

}  // namespace engine
