#pragma once

#include "gameCore/world/player/states/AbstractState.h"
#include "gameCore/world/player/states/GridStepper.h"

namespace tyrsk {

/// Moves while the player holds the joystick.
class PlayerMove : public AbstractState {
public:
    void InitDirection(CDirection direction, bool isWalk);

protected:
    explicit PlayerMove(CPlayerEntity* host) : AbstractState(host, 10, true) {}

    /// The direction of the first step.
    CDirection initDirection = CDirection::None;
    bool isWalking = false;
};

/// Moves cell by cell, and slides along blocked cells. Releasing the joystick ends the move after the current step.
class PlayerMoveGrid : public PlayerMove {
public:
    explicit PlayerMoveGrid(CPlayerEntity* host) : PlayerMove(host), stepper(host) {}

    bool IsOperationCastble() const override { return true; }
    void OnMoveRefused() override { stepper.Abandon(); }

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override { stepper.End(); }

    bool TryStartGridMove(CDirection d, bool walk);
    CDirection AdjustMoveDirection(GridCoord g, CDirection dir);

    GridStepper stepper;
    /// The side of the last detour: -1 clockwise, +1 counter-clockwise, 0 none. Later detours stay on that side.
    int32_t adjustDirectionOnBlockParam = 0;
};

/// For GAMECFG::enableMoveFree. Movement off the grid is not designed yet: the player stays where it is.
class PlayerMoveFree : public PlayerMove {
public:
    explicit PlayerMoveFree(CPlayerEntity* host) : PlayerMove(host) {}

private:
    StateCode OnUpdate(float dt) override;
};

}  // namespace tyrsk
