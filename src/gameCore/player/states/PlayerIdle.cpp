#include "gameCore/player/states/PlayerIdle.h"

#include "gameCore/entity/avatar/GameAvatar.h"
#include "gameCore/player/CPlayerEntity.h"

namespace tyrsk {

void PlayerIdle::OnEnter() {
    host->avatar->ResetAnimSpeed();
    // TODO(auto): host->TryShowNearNpc(), then host->TryShowOperateSkill()
}

PlayerStateCode PlayerIdle::OnUpdate(float) {
    host->avatar->StopMoveAnim(host->IsFly());
    host->avatar->UpdateAllReplacement();
    // TODO(auto): host->TryPickupItem(), then host->TryAutoUseSkill()
    return StateCode::none;
}

void PlayerIdle::OnExit() {
    // TODO(auto): host->HideNearNpc()
}

}  // namespace tyrsk
