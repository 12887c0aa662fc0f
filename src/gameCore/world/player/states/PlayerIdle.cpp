#include "gameCore/world/player/states/PlayerIdle.h"

#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {

void PlayerIdle::OnEnter() {
    host->avatar->ResetAnimSpeed();
    host->TryShowNearNpc();
    host->TryShowOperateSkill();
}

PlayerStateCode PlayerIdle::OnUpdate(float) {
    host->avatar->StopMoveAnim(host->IsFly());
    host->avatar->UpdateAllReplacement();
    host->TryPickupItem();
    host->TryAutoUseSkill();
    return StateCode::none;
}

void PlayerIdle::OnExit() {
    host->HideNearNpc();
}

}  // namespace tyrsk
