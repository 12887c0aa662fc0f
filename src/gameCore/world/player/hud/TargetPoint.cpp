#include "gameCore/world/player/hud/TargetPoint.h"

#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameCore/world/player/hud/BuiltInInstance.h"

namespace tyrsk {

COMPONENT(TargetPoint, Component) {
    FIELD(showTime);
}

TargetPoint* TargetPoint::Instance() {
    return BuiltInInstance<TargetPoint>::Instance().Get("game/targetPoint");
}

void TargetPoint::OnCreate() {
    animator = GetNode()->FindInChildren<Animator>();
}

void TargetPoint::Show(const Vec3& pos) {
    GetNode()->SetPosition(pos);
    timeCount = 0;
    SetActive(true);
    if (!animator) return;
    animator->Play("targetPointShow");
    animator->Update(0);
}

void TargetPoint::OnUpdate() {
    const bool played = animator && animator->GetCurrentState(0).normalizedTime >= 1;
    if (played || timeCount >= showTime) return SetActive(false);
    timeCount += Time::Delta();
}

}  // namespace tyrsk
