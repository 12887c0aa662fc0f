#pragma once

#include <vector>

#include "gameCore/world/player/states/AbstractState.h"
#include "gameCore/world/player/states/GridStepper.h"

namespace tyrsk {

/// Walking to a point. The host must have a walk grid.
class PlayerMoveTo : public AbstractState {
public:
    /// A way point nearer than this, in cells squared, is walked to rather than run to.
    static constexpr int32_t walkingGridDistanceThresholdSqr = 9;

    /// Searches, before the entry. A budget of 0 or less is the path finder's own.
    void InitPath(const Vec3& pos, float stopDistance, int32_t findPathTimes);
    /// While running. It searches again only for another cell or another budget.
    void UpdatePath(const Vec3& pos, float stopDistance, int32_t findPathTimes);
    /// Searches again for the same goal.
    void UpdatePath();

    /// The last search failed, or its result cannot be followed.
    bool PathInvalid() const { return pathInvalid; }
    GridCoord TargetGrid() const { return targetGrid; }
    /// The centre of that cell.
    const Vec3& TargetPosition() const { return targetPosition; }

    /// Seconds spent blocked. Movement on the grid never is.
    float collisioningLastTime = 0;
    /// A way to another map that does not lie at the goal is crossed. Off again with the next goal.
    bool passesWaysOut = false;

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

/// Along a path of cells. The stop distance counts only between two steps.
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
    /// Backwards: the last is the next to reach.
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
