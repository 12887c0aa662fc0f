#include "gameCore/world/player/states/ForcedMoveStates.h"

#include <algorithm>

#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/behaviours/StateBehaviours.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameProtocal/tyrsk/Movement.h"

namespace tyrsk {
namespace {

constexpr float kShortestDash = 0.01f;

}  // namespace

void PlayerTeleport::OnEnter() {
    host->avatar->SetAnimateMoveState(0, 0);
}

bool PlayerSpecialMoveDash::Init(const NET_SIS_special_move& data) {
    const auto* skill = config::SkillTmpl::Find(data.dwParam);
    if (!skill) return false;
    skillTmpl = skill;
    playSpeed = skill->actionPlaySpeed > 0 ? skill->actionPlaySpeed : 1;
    targetPoint = {data.vDestPos0, 0, data.vDestPos2};
    targetDirection = LookRotation({data.vDestDir0, 0, data.vDestDir1});
    return true;
}

void PlayerSpecialMoveDash::OnEnter() {
    host->SetDirection(targetDirection);
    startPos = host->Position();
    host->avatar->SetAnimateActState(true, GameAvatar::ActPose::ActCast, GameAvatar::AttackPose::Attack1);
    isHadPlayStateAnim = skillTmpl->action == static_cast<int32_t>(GameAvatar::ActPose::ActAttack);
    host->avatar->SetAnimSpeed(playSpeed);
    host->PlaySkillAudio(skillTmpl);

    const float speed = skillTmpl->specialMoveSpeed;
    lifeTimeReciprocal =
        1 / (speed > 0 ? std::max(kShortestDash, glm::distance(startPos, targetPoint) / speed) : kDurationTime);
    events.Begin(host, skillTmpl, &SkillCastParam::Empty, playSpeed);
}

PlayerStateCode PlayerSpecialMoveDash::OnUpdate(float) {
    const float progress = passTime * lifeTimeReciprocal;
    host->SetPosition(Lerp(startPos, targetPoint, progress));
    const bool animationDone = FollowAnimation();
    return IdleIf(animationDone && progress >= 1);
}

/// Returns true when the animation has ended, or when it will not start any more.
bool PlayerSpecialMoveDash::FollowAnimation() {
    float t = 0;
    switch (host->avatar->GetPlayingState(t, GameAvatar::ActLayer)) {
        case GameAvatar::PlayingState::inState:
            events.ShowOneselfEffect(t);
            isHadPlayStateAnim = true;
            return t >= 1;
        case GameAvatar::PlayingState::outState: return isHadPlayStateAnim || passTime >= kAnimationGiveUpTime;
        case GameAvatar::PlayingState::error: break;
    }
    return true;
}

void PlayerSpecialMoveDash::OnExit() {
    host->avatar->ResetAnimSpeed();
    // On a slow connection, the wind-up ends before the dash starts. Then nothing else ends the pose.
    EndActPose(*host->avatar);
}

void PlayerSpecialMoveRepel::SetData(const Vec3& pos, int32_t mt, int32_t skillTmplId) {
    specialMove.Init(pos, host->Rotation(), mt, config::SkillTmpl::Find(skillTmplId));
}

void PlayerSpecialMoveRepel::OnEnter() {
    specialMove.OnStart(host);
}

PlayerStateCode PlayerSpecialMoveRepel::OnUpdate(float dt) {
    return IdleIf(specialMove.OnUpdate(host, dt));
}

}  // namespace tyrsk
