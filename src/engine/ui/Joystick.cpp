#include "engine/ui/Joystick.h"

#include <algorithm>

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Joystick, BoxPart) {
    FIELD(deadZone, knobRange);
    OPTIONAL(knob);
}

void Joystick::OnPointerDown(const PointerEvent& event) {
    if (pressId_ == 0) pressId_ = event.pressId;
    OnDrag(event);
}

void Joystick::OnPointerUp(const PointerEvent& event) {
    if (event.pressId == pressId_) LetGo();
}

void Joystick::OnDrag(const PointerEvent& event) {
    if (event.pressId != pressId_ || Radius() <= 0) return;
    const Box* box = GetBox();
    const Vec2 offset = (box->ScreenToLocal(event.position) - box->LocalRect().Center()) / Radius();
    const float length = glm::length(offset);
    Tilt(length <= deadZone ? Vec2(0) : offset / std::max(1.0f, length));
}

float Joystick::Radius() const {
    return std::min(GetBox()->Width(), GetBox()->Height()) / 2;
}

void Joystick::Tilt(Vec2 direction) {
    direction_ = direction;
    if (knob) knob->SetAnchoredPosition(direction * Radius() * knobRange);
}

void Joystick::LetGo() {
    pressId_ = 0;
    Tilt({0, 0});
}

}  // namespace engine
