#include "gameCore/world/player/states/PlayerIdle.h"

#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {
namespace {

/// Seconds between two searches for a monster that lends a skill. That search is slower than the one for an NPC.
constexpr float kLookInterval = 0.5f;

}  // namespace

void PlayerIdle::OnEnter() {
    host->avatar->ResetAnimSpeed();
    host->TryShowOperateSkill();
}

PlayerStateCode PlayerIdle::OnUpdate(float dt) {
    host->avatar->StopMoveAnim(host->IsFly());
    host->avatar->UpdateAllReplacement();
    // Checks this in every frame, because units also appear near a player who stands still, for example after a change
    // of the map.
    host->TryShowNearNpc();
    sinceLook += dt;
    if (sinceLook >= kLookInterval) {
        sinceLook = 0;
        host->TryShowOperateSkill();
    }
    host->TryPickupItem();
    host->TryAutoUseSkill();
    return StateCode::none;
}

void PlayerIdle::OnExit() {
    host->HideNearNpc();
}

}  // namespace tyrsk
