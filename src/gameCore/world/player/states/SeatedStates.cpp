#include "gameCore/world/player/states/SeatedStates.h"

#include "engine/scene/Time.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SpellBar.h"

namespace tyrsk {

void PlayerStall::OnEnter() {
    host->avatar->SetAnimateMoveState(0, 0);
    host->ShowStallInfo();
}

PlayerStateCode PlayerStall::OnUpdate(float) {
    return IdleIf(!host->IsStalling());
}

void PlayerStall::OnExit() {
    host->HideStallInfo();
}

void PlayerPractice::Begin() {
    end = Time::Real() + static_cast<float>(GAMECFG::Instance().DoublePracticeTime);
}

void PlayerPractice::OnEnter() {
    host->avatar->SetAnimateActState(true, GameAvatar::ActPose::ActMeditation, GameAvatar::AttackPose::Attack1);
    if (SpellBar* bar = PlayerController::CurrentSpellBar()) bar->StartShow(end - Time::Real(), "双修中", true);
}

void PlayerPractice::OnExit() {
    host->avatar->SetAnimateActState(false, GameAvatar::ActPose::ActAttack, GameAvatar::AttackPose::Attack1);
    if (SpellBar* bar = PlayerController::CurrentSpellBar()) bar->EndShow();
}

}  // namespace tyrsk
