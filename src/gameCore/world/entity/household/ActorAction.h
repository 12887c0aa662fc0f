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

// What a disciple does on the home map. It is all for show: the server knows nothing of it.
namespace tyrsk::Game::PlayerActor::LogicStates {

/// Without work it stands, meditates or strolls. What it has just done becomes a little less likely.
class ActorAction : public CompositeState {
public:
    explicit ActorAction(CEntity* host);

    /// `None` draws the first activity.
    void Init(EntityActionState state);
    EntityActionState GetRandomAction() const;
    /// Hands `weightMain` of the state's weight to one of the others, or with a negative `weightSub` to none.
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
    /// True when it is that activity's turn; the one after it is then drawn.
    bool TakeTurn(EntityActionState state);

    CEntity* const host;
    /// The activity that starts next.
    EntityActionState entityActionState = EntityActionState::Idle;
};

/// It walks to its building and works there, with a step outside now and then.
class ActorWork : public CompositeState {
public:
    explicit ActorWork(CEntity* host);

    /// `None` draws the first activity.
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
    /// Of the building to which it last walked.
    const config::BuildingInfo* buildingInfo = nullptr;
};

}  // namespace tyrsk::Game::PlayerActor::LogicStates
