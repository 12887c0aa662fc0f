#include "engine/ui/Recolor.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Graphic.h"

namespace engine {

COMPONENT(Recolor, Component) {
    FIELD(recolored, recolor, plain_, applied_);
}

void Recolor::OnEnable() {
    if (!recolored || std::exchange(applied_, true)) return;
    plain_ = recolored->GetColor();
    recolored->SetColor(recolor);
}

void Recolor::OnDisable() {
    if (recolored && std::exchange(applied_, false)) recolored->SetColor(plain_);
}

}  // namespace engine
