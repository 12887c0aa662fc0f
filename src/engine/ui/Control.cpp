#include "engine/ui/Control.h"

#include "Zevrin.CoreModule/Events.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Painter.h"

namespace engine {
namespace {

constexpr Color kHoveredTint{1.15f, 1.15f, 1.15f, 1};
constexpr Color kPressedTint{0.75f, 0.75f, 0.75f, 1};
constexpr Color kDisabledTint{0.7f, 0.72f, 0.74f, 0.8f};

}  // namespace

COMPONENT(Control, BoxPart) {
    PROPERTY(interactable, IsInteractable, SetInteractable);
    FIELD(shaded);
}

bool Control::TakeClick() {
    if (interactable) Raise(ControlClicked{*this});
    return interactable;
}

void Control::BeginPaint(Painter& painter) {
    if (!interactable) {
        painter.Desaturate();
        painter.Tint(kDisabledTint);
    } else if (shaded && IsHovered()) {
        painter.Tint(IsPressed() ? kPressedTint : kHoveredTint);
    }
}

}  // namespace engine
