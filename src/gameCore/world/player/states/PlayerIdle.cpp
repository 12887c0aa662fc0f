#include "gameCore/world/player/states/PlayerIdle.h"

#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {

void PlayerIdle::OnEnter() {
    host->avatar->ResetAnimSpeed();
    if (host->IsParked()) return;
    host->TryShowOperateSkill();
}

PlayerStateCode PlayerIdle::OnUpdate(float) {
    host->avatar->StopMoveAnim(host->IsFly());
    host->avatar->UpdateAllReplacement();
    // The skills and the requests are those of the role that is steered.
    if (host->IsParked()) return StateCode::none;
    host->TryShowNearNpc();  // after a journey the NPCs appear later than the player
    host->TryPickupItem();
    host->TryAutoUseSkill();
    return StateCode::none;
}

void PlayerIdle::OnExit() {
    if (!host->IsParked()) host->HideNearNpc();
}

}  // namespace tyrsk
