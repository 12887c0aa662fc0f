/*
 * Turns one pointer's position into a direction and moves the knob to match. `pressId` holds the
 * press being followed, or 0 for none, so other pointers change nothing until LetGo clears it.
 */
#include "engine/ui/Joystick.h"

#include <algorithm>

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Joystick, BoxPart) {
    FIELD(deadZone, knobRange);
    OPTIONAL(knob);
}

void Joystick::OnPointerDown(const PointerEvent& event) {
    if (pressId == 0) pressId = event.pressId;
    OnDrag(event);
}

void Joystick::OnPointerUp(const PointerEvent& event) {
    if (event.pressId == pressId) LetGo();
}

void Joystick::OnDrag(const PointerEvent& event) {
    if (event.pressId != pressId || Radius() <= 0) return;
    const Box* box = GetBox();
    const Vec2 offset = (box->ScreenToLocal(event.position) - box->LocalRect().Center()) / Radius();
    const float length = glm::length(offset);
    // With a radius of 50, an offset of 5 falls in the default dead zone, 25 gives length 0.5, and
    // 100 is shortened to length 1.
    Tilt(length <= deadZone ? Vec2(0) : offset / std::max(1.0f, length));
}

float Joystick::Radius() const {
    return std::min(GetBox()->Width(), GetBox()->Height()) / 2;
}

void Joystick::Tilt(Vec2 direction) {
    this->direction = direction;
    if (knob) knob->SetAnchoredPosition(direction * Radius() * knobRange);
}

void Joystick::LetGo() {
    pressId = 0;
    Tilt({0, 0});
}

}  // namespace engine
