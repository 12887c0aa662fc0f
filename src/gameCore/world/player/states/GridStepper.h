#pragma once

#include "gameBase/tilemap/GridCoord.h"
#include "gameCore/world/entity/CDirection.h"
#include "gameCore/world/player/GridMoving.h"

namespace tyrsk {

class CPlayerEntity;

/// Takes the player from cell centre to cell centre, with the animation, the sound and the messages that go with it.
/// The move states only decide which way.
class GridStepper {
public:
    explicit GridStepper(CPlayerEntity* host) : host(host) {}

    void Begin(bool isWalking);
    void End();
    /// False when the player may not move, or has no speed, since the step would never end.
    bool TryStep(GridCoord from, CDirection d, bool isWalking);
    void Advance(float dt);
    void Abandon() { gridMoving.Clear(); }

    bool IsStepping() const { return gridMoving.IsMoving(); }
    /// Where the player will be once the step in progress, if any, is over.
    Vec3 Landing() const;
    void PlayAnim(bool isWalking) const;
    void UpdateAudio() const;

private:
    CPlayerEntity* const host;
    GridMoving gridMoving;
};

}  // namespace tyrsk
