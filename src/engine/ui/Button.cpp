#include "engine/ui/Button.h"

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Button, Control) {
    FIELD(onClick);
}

void Button::OnPointerClick(const PointerEvent&) {
    if (IsInteractable()) onClick();
}

}  // namespace engine
