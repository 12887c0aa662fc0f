#include "gameCore/world/player/states/PlayerIdle.h"

#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {
namespace {

/// Searching for a monster that lends a skill costs more than for an NPC.
constexpr float kLookInterval = 0.5f;

}  // namespace

void PlayerIdle::OnEnter() {
    host->avatar->ResetAnimSpeed();
    host->TryShowOperateSkill();
}

PlayerStateCode PlayerIdle::OnUpdate(float dt) {
    host->avatar->StopMoveAnim(host->IsFly());
    host->avatar->UpdateAllReplacement();
    // Units also appear beside a player who stands, as all do after a journey.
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
