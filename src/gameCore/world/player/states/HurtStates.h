#pragma once

#include <string>

#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

struct NET_SIS_role_dead;

/// Plays the hurt animation. Always a child state.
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

/// The player dies, and lies on the ground until the dead bit is cleared. A death notice may open after a moment.
class PlayerDead : public AbstractState {
public:
    explicit PlayerDead(CPlayerEntity* host) : AbstractState(host, 10000, true) {}
    /// With null, no notice opens.
    void InitShowDeadMessageData(const NET_SIS_role_dead* data);

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;
    void ShowDeadMessageBox();

    /// Whether the dead bit was set in the last update. The death message may arrive before the dead bit.
    bool hasSeenDeadBit = false;
    bool isNeedShowDeadMessage = false;
    bool deadMessageIsNormalRelive = false;
    int32_t deadMessageKiller = 0;
    /// One line for each lost item.
    std::string deadMessageAppendInfo;
};

/// Like PlayerDead, but for a unit that was already dead when the player took control of it. Has no sound and no
/// notice.
class PlayerDeath : public AbstractState {
public:
    explicit PlayerDeath(CPlayerEntity* host) : AbstractState(host, 10001, true) {}

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;
};

}  // namespace tyrsk
