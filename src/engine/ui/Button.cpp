#include "engine/ui/Button.h"

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Button, Control) {
    FIELD(onClick, quick, suggested);
}

void Button::OnPointerClick(const PointerEvent&) {
    if (IsInteractable()) onClick();
}

}  // namespace engine
