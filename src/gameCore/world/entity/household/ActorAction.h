#pragma once

#include <utility>
#include <vector>

#include "gameCore/world/entity/CompositeState.h"

namespace config {
struct BuildingInfo;
}

namespace tyrsk {
class CEntity;
}

// What the player's disciples and pets do on the home map. Only the client simulates it.
namespace tyrsk::Game::PlayerActor::LogicStates {

/// Lets a unit without work stand, meditate or walk around. After each activity, that activity becomes a little less
/// likely.
class ActorAction : public CompositeState {
public:
    explicit ActorAction(CEntity* host);

    /// `None` selects a random first activity.
    void Init(EntityActionState state);
    EntityActionState GetRandomAction() const;
    /// Moves `weightMain` from the weight of `state` to a random other state. With a negative `weightSub`, only reduces
    /// the weight of `state`.
    void ReduceWeight(EntityActionState state, int32_t weightMain, int32_t weightSub);
    void RandNextState() { entityActionState = GetRandomAction(); }
    void SetPause() { SetWorkState(nullptr); }

    void OnEnter() override {}
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override { SetPause(); }

    std::vector<std::pair<EntityActionState, int32_t>> actionWeight{
        {EntityActionState::Idle, 10}, {EntityActionState::Meditation, 10}, {EntityActionState::Move, 25}};

private:
    class ActionRest;
    class ActionIdle;
    class ActionMeditation;
    class ActionMove;

    bool TryEnterHigherPriorityState();
    /// If `state` is the next activity, selects a new next activity at random and returns true.
    bool TakeTurn(EntityActionState state);

    CEntity* const host;
    /// The activity that starts next.
    EntityActionState entityActionState = EntityActionState::Idle;
};

/// Lets a unit with work walk to its building and work there. Now and then the unit walks out and in again.
class ActorWork : public CompositeState {
public:
    explicit ActorWork(CEntity* host);

    /// `None` selects a random first activity.
    void Init(EntityWorkState state);
    EntityWorkState GetRandomAction() const;
    void RandNextState() { entityWorkState = GetRandomAction(); }
    void SetPause() { SetWorkState(nullptr); }

    void OnEnter() override {}
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override;

private:
    class ActionMoveToWork;
    class ActionWorking;

    bool TryEnterHigherPriorityState();
    bool TakeTurn(EntityWorkState state);
    void StepOutside();

    CEntity* const host;
    EntityWorkState entityWorkState = EntityWorkState::None;
    /// The template of the building to which the unit last walked.
    const config::BuildingInfo* buildingInfo = nullptr;
};

}  // namespace tyrsk::Game::PlayerActor::LogicStates
