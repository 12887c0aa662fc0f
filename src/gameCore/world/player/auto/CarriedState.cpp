/*
 * Registers a running automation with GameStatic, drives its sub-states while it is not locked,
 * and undoes both on exit.
 */
#include "gameCore/world/player/auto/CarriedState.h"

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/world/player/GameStatic.h"

namespace tyrsk {

void CarriedState::OnEnter() {
    roleId = Cache<RoleRegion>().ControllorId();
    // shared_from_this requires that a shared_ptr already owns this automation.
    if (const auto keeper = GameStatic::Instance()) keeper->mLogicState = shared_from_this();
}

LogicStateUpdateFlag CarriedState::OnUpdate(bool isLockState) {
    if (!isLockState) UpdateWorkState();
    return LogicStateUpdateFlag::none;
}

void CarriedState::OnExit() {
    if (const auto keeper = GameStatic::Instance()) keeper->mLogicState.reset();
    SetWorkState(nullptr);
}

}  // namespace tyrsk
