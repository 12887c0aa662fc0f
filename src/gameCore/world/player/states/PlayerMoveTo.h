#pragma once

#include <vector>

#include "gameCore/world/player/states/AbstractState.h"
#include "gameCore/world/player/states/GridStepper.h"

namespace tyrsk {

/// Walking to a point. The host must have a walk grid.
class PlayerMoveTo : public AbstractState {
public:
    /// If GAMECFG::enableMoveWalk is on, the player walks to a way point that is nearer than this, and runs to one that
    /// is farther away. In cells, squared.
    static constexpr int32_t walkingGridDistanceThresholdSqr = 9;

    /// Finds the path. Call it before the state starts. With `findPathTimes` of 0 or less, the path finder uses its
    /// default budget.
    void InitPath(const Vec3& pos, float stopDistance, int32_t findPathTimes);
    /// Changes the goal while the state runs. Searches again only when the goal's cell or the budget changes.
    void UpdatePath(const Vec3& pos, float stopDistance, int32_t findPathTimes);
    /// Searches again for the same goal.
    void UpdatePath();

    /// Whether the last search failed, or its path cannot be followed.
    bool PathInvalid() const { return pathInvalid; }
    GridCoord TargetGrid() const { return targetGrid; }
    /// The centre of the target cell.
    const Vec3& TargetPosition() const { return targetPosition; }

    /// How many seconds the player has been blocked. Always 0 for movement on the grid.
    float collisioningLastTime = 0;
    /// Whether the player crosses exits to other maps without using them, unless the goal lies on one. Setting a goal
    /// resets this, even if the goal is the same.
    bool crossesExits = false;

protected:
    explicit PlayerMoveTo(CPlayerEntity* host) : AbstractState(host, 10, false) {}

    void SetGoal(const Vec3& pos, float stopDistance, int32_t findPathTimes);
    virtual void ResetPath() = 0;
    virtual void OnPathUpdated() {}

    GridCoord targetGrid;
    Vec3 targetPosition{};
    int32_t maxFindPathTimes = 0;
    float sqrStoppingDistance = 0.001f;
    bool isWalking = false;
    bool pathInvalid = false;
};

/// Walks along a path of cells. Checks the stop distance only between two steps.
class PlayerMoveToGrid : public PlayerMoveTo {
public:
    explicit PlayerMoveToGrid(CPlayerEntity* host) : PlayerMoveTo(host), stepper(host) {}

    bool IsOperationMovable() const override { return !stepper.IsStepping(); }
    bool IsOperationCastble() const override { return true; }
    void OnMoveRefused() override;
    const std::vector<GridCoord>& WayPoints() const { return wayPoints; }

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override { stepper.End(); }
    void ResetPath() override;
    void OnPathUpdated() override;

    bool StartMoveToNextGrid(bool isFirst);

    GridStepper stepper;
    /// In reverse order: the next way point is the last element.
    std::vector<GridCoord> wayPoints;
    int32_t refusals = 0;
};

/// For GAMECFG::enableMoveFree. Movement off the grid is not designed yet: every path is invalid.
class PlayerMoveToFree : public PlayerMoveTo {
public:
    explicit PlayerMoveToFree(CPlayerEntity* host) : PlayerMoveTo(host) {}

private:
    StateCode OnUpdate(float) override { return StateCode::idle; }
    void ResetPath() override;
};

}  // namespace tyrsk
