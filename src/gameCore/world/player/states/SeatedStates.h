#pragma once

#include <limits>

#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

/// Keeps a stall. Ends when the server clears the stall bit.
class PlayerStall : public AbstractState {
public:
    explicit PlayerStall(CPlayerEntity* host) : AbstractState(host, std::numeric_limits<int32_t>::max(), true) {}

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;
};

/// Practises with a partner. Does not end by itself: the unit leaves this state when the server clears the practice
/// bit.
class PlayerPractice : public AbstractState {
public:
    explicit PlayerPractice(CPlayerEntity* host) : AbstractState(host, 10000, true) {}
    /// Starts the countdown, which continues while the player controls another role.
    void Begin();

private:
    void OnEnter() override;
    void OnExit() override;

    /// When the practice ends (`Time::Real`).
    float end = 0;
};

}  // namespace tyrsk
