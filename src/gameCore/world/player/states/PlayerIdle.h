#pragma once

#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

/// Standing. This state follows when another main state ends by itself.
class PlayerIdle : public AbstractState {
public:
    explicit PlayerIdle(CPlayerEntity* host) : AbstractState(host, 0, false) {}

    bool IsOperationMovable() const override { return true; }
    bool IsOperationCastble() const override { return true; }

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;

    float sinceLook = 0;
};

}  // namespace tyrsk
