#include "gameCore/world/player/PlayerMoveJoyStick.h"

#include <cmath>

#include "engine/scene/Declare.h"
#include "engine/scene/Node.h"
#include "engine/ui/Box.h"
#include "engine/ui/Joystick.h"

namespace tyrsk {

COMPONENT(PlayerMoveJoyStick, TouchIntercept) {
    FIELD(joyStick, areaSize, floating);
    OPTIONAL(rocker);
}

void PlayerMoveJoyStick::SetFloating(bool v) {
    floating = v;
    if (!floating) joyStick->SetAnchoredPosition({0, 0});
}

void PlayerMoveJoyStick::OnPointerDown(const PointerEvent& event) {
    if (pressId != 0) return;
    pressId = event.pressId;
    if (floating) {
        joyStick->GetNode()->SetLocalPosition(Vec3(joyStick->ParentBox()->ScreenToLocal(event.position), 0));
        joyStick->SetActive(true);
    }
    if (Joystick* stick = Stick()) stick->OnPointerDown(event);
    if (!floating) OnDrag(event);
}

void PlayerMoveJoyStick::OnDrag(const PointerEvent& event) {
    if (event.pressId != pressId) return;
    if (Joystick* stick = Stick()) stick->OnDrag(event);
    SetRockerPosition(joyStick->ParentBox()->ScreenToLocal(event.position) -
                      Vec2(joyStick->GetNode()->LocalPosition()));
}

void PlayerMoveJoyStick::OnPointerUp(const PointerEvent& event) {
    if (event.pressId != pressId) return;
    pressId = 0;
    if (Joystick* stick = Stick()) stick->OnPointerUp(event);
    SetRockerPosition({0, 0});
    if (floating) joyStick->SetAnchoredPosition({0, 0});
}

Joystick* PlayerMoveJoyStick::Stick() const {
    return joyStick->GetNode()->Get<Joystick>();
}

void PlayerMoveJoyStick::SetRockerPosition(Vec2 p) {
    if (!rocker) return;
    rockerDirection = Normalized(p);
    if (rockerDirection == Vec2(0)) return HideRocker();
    rockerInArea = glm::dot(p, p) < areaSize * areaSize;
    rocker->GetNode()->SetLocalRotation(Euler(0, 0, std::atan2(p.y, p.x) * kRadiansToDegrees));
    ShowRocker();
}

void PlayerMoveJoyStick::ShowRocker() {
    if (rocker) rocker->SetActive(true);
}

void PlayerMoveJoyStick::HideRocker() {
    if (rocker) rocker->SetActive(false);
}

}  // namespace tyrsk
