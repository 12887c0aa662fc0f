#pragma once

#include "gameCore/world/entity/LogicState.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/states/PlayerMoveTo.h"

namespace tyrsk {

/// Starts a walk that the player has requested, as soon as no cast or forced move holds the player. If a channelled
/// skill holds the player, discards the request, because the player would have to wait too long.
class RequestedWalk : public LogicState {
public:
    explicit RequestedWalk(CPlayerEntity* host) : host(host) {}

    void OnEnter() override {}
    LogicStateUpdateFlag OnUpdate(bool isLockState) override {
        if (isLockState && !host->IsInState(PlayerStateCode::spell)) return LogicStateUpdateFlag::none;
        if (PlayerMoveTo* walk = host->TryStartMoveTo(goal, stopDistance)) walk->crossesExits = crossesExits;
        return LogicStateUpdateFlag::finished;
    }
    void OnExit() override {}

    Vec3 goal{};
    float stopDistance = 0;
    bool crossesExits = false;

private:
    CPlayerEntity* const host;
};

}  // namespace tyrsk
