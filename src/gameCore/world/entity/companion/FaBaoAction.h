#pragma once

#include <cstdint>

#include "gameCore/world/entity/CompositeState.h"

namespace tyrsk {

class CEntity;

/// What a flying treasure does: it follows its owner, flies to the unit that it attacks, hovers there and flies back.
class FaBaoAction : public CompositeState {
public:
    static constexpr int32_t kNoTarget = -1;

    /// `host` is the companion that owns this object. The first target is the companion's owner.
    explicit FaBaoAction(CEntity* host);

    /// Does nothing when `state` is already the current state, so that a flight continues. `None` means `Follow`.
    void InitState(FaBaoActionState state);
    FaBaoActionState State() const { return entityActionState; }

    void OnEnter() override {}
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override {}

    /// The unit to follow or to fly to.
    int32_t targetActorId;

private:
    class Action;
    class ActionFollow;
    class ActionMoveTo;
    class ActionBattle;

    CEntity* host;
    FaBaoActionState entityActionState = FaBaoActionState::None;
};

}  // namespace tyrsk
