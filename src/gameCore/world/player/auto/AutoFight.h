#pragma once

#include "gameCore/world/player/auto/AutoWork.h"

namespace tyrsk {

/// Hunts until it is stopped. In the order of urgency: loot, a role that has attacked the player, the nearest enemy,
/// a walk to where monsters live.
class AutoFight : public CompositeState {
public:
    explicit AutoFight(CPlayerEntity* host);

    void OnEnter() override;
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override;

    /// Chooses afresh at once, whatever is running.
    void OnOtherRoleAttackMe() { SetWorkState(SelectNextWorkState()); }

private:
    bool TryEnterHigherPriorityState();

    CPlayerEntity* const host;
    IgnoreList<int32_t> ignoreAttackTargets;
    AutoFightPickItem* pickItem;
    Workable* counterAttack;
};

}  // namespace tyrsk
