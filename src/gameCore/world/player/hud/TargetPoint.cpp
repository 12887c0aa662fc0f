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
    mAnimator = GetNode()->FindInChildren<Animator>();
}

void TargetPoint::Show(const Vec3& pos) {
    GetNode()->SetPosition(pos);
    timeCount = 0;
    SetActive(true);
    if (!mAnimator) return;
    mAnimator->Play("targetPointShow");
    mAnimator->Update(0);
}

void TargetPoint::OnUpdate() {
    const bool played = mAnimator && mAnimator->GetCurrentState(0).normalizedTime >= 1;
    if (played || timeCount >= showTime) return SetActive(false);
    timeCount += Time::Delta();
}

}  // namespace tyrsk
