// The animator's parameters, and the controllers of the weapon types.

#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/Animator.h"
#include "gameConfigs/Constants.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/avatar/WACManager.h"

namespace tyrsk {
namespace {

constexpr AnimId kMovePose = "stx";
constexpr AnimId kFlying = "sty";
constexpr AnimId kActing = "bAct";
constexpr AnimId kActPose = "actPose";
constexpr AnimId kAttackPose = "attackPose";
constexpr AnimId kHurtState = "hurtState";

constexpr float kStanding = 0;
constexpr float kWalking = 2;
constexpr float kRunning = 3;

constexpr int32_t kMeditationStates = Constants::ES_Practice | Constants::ES_Cultivation | Constants::ES_Rest;
constexpr int32_t kLastModelWithWeaponAnimator = 7999;

}  // namespace

void GameAvatar::SetAnimateMoveState(float x, float y) {
    if (!baseModelAnimator) return;
    baseModelAnimator->SetFloat(kMovePose, x);
    baseModelAnimator->SetFloat(kFlying, y);
}

void GameAvatar::PlayMoveAnim(bool isWalking, bool isFlying) {
    currentAnimState = isWalking || baseModelAnimator ? AnimState::Walk : AnimState::Run;
    SetAnimateMoveState(isWalking ? kWalking : kRunning, isFlying);
}

void GameAvatar::StopMoveAnim(bool isFlying) {
    currentAnimState = AnimState::Walk;
    SetAnimateMoveState(kStanding, isFlying);
}

void GameAvatar::SetFlyState(bool isFlying) {
    if (baseModelAnimator) baseModelAnimator->SetFloat(kFlying, isFlying);
}

void GameAvatar::SetAnimateActState(bool bAct, ActPose actValue, AttackPose attackValue) {
    if (!baseModelAnimator) return;
    baseModelAnimator->SetLayerWeight(ActLayer, bAct);
    baseModelAnimator->SetBool(kActing, bAct);
    baseModelAnimator->SetInteger(kActPose, static_cast<int>(actValue));
    baseModelAnimator->SetInteger(kAttackPose, static_cast<int>(attackValue));
}

void GameAvatar::SetAnimateHurtState(HurtState value) {
    if (!baseModelAnimator) return;
    baseModelAnimator->SetLayerWeight(HurtLayer, value > HurtState::None);
    baseModelAnimator->SetInteger(kHurtState, static_cast<int>(value));
}

void GameAvatar::InitAnimByAnimState(int32_t dwState) {
    if (dwState & kMeditationStates) SetAnimateActState(true, ActPose::ActMeditation, AttackPose::Attack1);
}

bool GameAvatar::IsPlayingFinished(const AnimId& stateHash, int layerIndex) const {
    if (!baseModelAnimator) return true;
    const AnimatorStateInfo state = baseModelAnimator->GetCurrentState(layerIndex);
    return state.name != stateHash || state.normalizedTime >= 1;
}

GameAvatar::PlayingState GameAvatar::GetPlayingState(float& normalizedTime, int layerIndex) const {
    normalizedTime = 0;
    if (!baseModelAnimator) return PlayingState::error;
    normalizedTime = baseModelAnimator->GetCurrentState(layerIndex).normalizedTime;
    return normalizedTime < 1 ? PlayingState::inState : PlayingState::outState;
}

void GameAvatar::SetAnimSpeed(float speed) {
    if (!baseModelAnimator) return;
    baseModelAnimator->speed = speed;
    animPlaySpeed = speed;
}

void GameAvatar::ResetAnim() {
    animPlaySpeed = 1;
    currentAnimState = AnimState::Idle;
}

bool GameAvatar::IsBaseModelSupportBodyWeaponAnimator() const {
    const int32_t model = slots[kReplacementSlotBaseModel].shown;
    return model > 0 && model <= kLastModelWithWeaponAnimator;
}

void GameAvatar::ApplyWeaponTypeAnimatorController() {
    if (!baseModelAnimator || !IsBaseModelSupportBodyWeaponAnimator()) return;
    if (const auto controller = WACManager::Instance().GetWeaponAC(currentWeaponType)) {
        baseModelAnimator->SetController(controller);
    } else if (currentWeaponType != 0) {
        Logger::Error("加载武器动作失败,武器类型 = {0}", currentWeaponType);
    }
}

void GameAvatar::SetupWeaponTypeByAvatarData() {
    if (currentWeaponType == avatarData.MainHandWeaponType()) return;
    currentWeaponType = avatarData.MainHandWeaponType();
    ApplyWeaponTypeAnimatorController();
}

}  // namespace tyrsk
