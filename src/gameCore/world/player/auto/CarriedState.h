#pragma once

#include <memory>

#include "gameCore/world/entity/CompositeState.h"

namespace tyrsk {

/// An automation that GameStatic keeps while it runs. After a change of the map, CPlayerEntity::SetOldLogicState
/// decides whether it continues.
class CarriedState : public CompositeState, public std::enable_shared_from_this<CarriedState> {
public:
    void OnEnter() override;
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override;

    /// The role that started the automation.
    int32_t roleId = 0;
};

}  // namespace tyrsk
