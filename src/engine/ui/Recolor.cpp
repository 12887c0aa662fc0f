#include "engine/ui/Recolor.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Graphic.h"

namespace engine {

COMPONENT(Recolor, Component) {
    FIELD(recolored, recolor, plain, applied);
}

void Recolor::OnEnable() {
    if (!recolored || std::exchange(applied, true)) return;
    plain = recolored->GetColor();
    recolored->SetColor(recolor);
}

void Recolor::OnDisable() {
    if (recolored && std::exchange(applied, false)) recolored->SetColor(plain);
}

}  // namespace engine
