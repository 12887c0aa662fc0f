#pragma once

#include <string>

#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

struct NET_SIS_role_dead;

/// A flinch. It only ever runs as a child.
class PlayerInjury : public AbstractState {
public:
    explicit PlayerInjury(CPlayerEntity* host) : AbstractState(host, 1, false) {}

    bool IsOperationMovable() const override { return true; }
    bool IsOperationCastble() const override { return true; }

private:
    std::unique_ptr<AbstractState> GenerateCopy() const override { return std::make_unique<PlayerInjury>(host); }
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;

    bool isHadPlayStateAnim = false;
};

/// Dying, and lying there until the dead bit clears. The notice opens after a moment.
class PlayerDead : public AbstractState {
public:
    explicit PlayerDead(CPlayerEntity* host) : AbstractState(host, 10000, true) {}
    /// With null there will be no notice.
    void InitShowDeadMessageData(const NET_SIS_role_dead* data);

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;
    void ShowDeadMessageBox();

    /// The report of the death may come before the bit.
    bool hasSeenDeadBit = false;
    bool isNeedShowDeadMessage = false;
    bool deadMessageIsNormalRelive = false;
    int32_t deadMessageKiller = 0;
    /// A line for each item lost.
    std::string deadMessageAppendInfo;
};

/// The same for a player that arrives dead: no sound and no notice.
class PlayerDeath : public AbstractState {
public:
    explicit PlayerDeath(CPlayerEntity* host) : AbstractState(host, 10001, true) {}

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;
};

}  // namespace tyrsk
