#pragma once

#include <limits>

#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

/// Keeping a stall, until the stall bit clears.
class PlayerStall : public AbstractState {
public:
    explicit PlayerStall(CPlayerEntity* host) : AbstractState(host, std::numeric_limits<int32_t>::max(), true) {}

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;
};

/// Meditating with a partner. It never ends by itself: the unit leaves it when the server clears the practice bit.
class PlayerPractice : public AbstractState {
public:
    explicit PlayerPractice(CPlayerEntity* host) : AbstractState(host, 10000, true) {}
    /// Starts the countdown, which goes on while another role is steered.
    void Begin();

private:
    void OnEnter() override;
    void OnExit() override;

    /// In real time.
    float end = 0;
};

}  // namespace tyrsk
