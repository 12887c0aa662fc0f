#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/player/states/PlayerStateCode.h"

namespace tyrsk {

class CPlayerEntity;

/// What the controlled unit is doing: standing, walking, casting, lying dead. There is one main state, and any number
/// of child states that run at the same time. The next main state takes over the children.
///
/// The main state is always an object of the unit's state table. A child is a copy of such an object, which owns and
/// reuses its copies.
class AbstractState {
public:
    using StateCode = PlayerStateCode;
    using List = std::vector<AbstractState*>;

    AbstractState(CPlayerEntity* host, int32_t priority, bool lockLogicState)
        : priority(priority), lockLogicState(lockLogicState), host(host) {}
    AbstractState(const AbstractState&) = delete;
    AbstractState& operator=(const AbstractState&) = delete;
    virtual ~AbstractState() = default;

    /// For the main state: whether the joystick may start a move, and whether the skill bar may start a cast.
    virtual bool IsOperationMovable() const { return false; }
    virtual bool IsOperationCastble() const { return false; }
    /// Called after the server has refused a move and the player has been moved back.
    virtual void OnMoveRefused() {}
    /// Returns the destination of a forced move. In all other states, returns the current position.
    virtual Vec3 Goal() const;

    void Enter();
    void Exit() { OnExit(); }
    /// Updates this state, then its children. When this state has ended, starts the next one.
    void Update(float dt);

    /// Returns a copy, which may still hold the values of its last use. Logs an error and returns null for a class that
    /// never runs as a child.
    AbstractState* Spawn();
    void Recycle(AbstractState* copy) { objectStack.push_back(copy); }

    void SetStateCode(StateCode code) { stateCode = code; }
    void SetParentState(AbstractState* state) { parentState = state; }
    void AddChildState(AbstractState* child);
    void RemoveChildState(AbstractState* child);
    /// Adopts children that already run. Does not start them again.
    void SetChildStates(const List& children);
    /// Removes the children without ending them, and returns them.
    List TakeChildStates();
    const List& ChildStates() const { return childStateList; }

    /// TryChangeState does not replace a main state that has a higher priority. SetState ignores priorities.
    const int32_t priority;
    /// If true, the running automation cannot act while this is the main state.
    const bool lockLogicState;
    StateCode stateCode = StateCode::none;

protected:
    /// Seconds. Before kAnimationStartTime, most states do not check the animator, which may not have switched yet.
    /// After kAnimationGiveUpTime, a state no longer waits for an animation that has not started.
    static constexpr float kAnimationStartTime = 0.3f;
    static constexpr float kAnimationGiveUpTime = 0.36f;

    virtual std::unique_ptr<AbstractState> GenerateCopy() const;
    virtual void OnEnter() {}
    /// Returns the next state, or `none` to continue. A child that returns `idle` just ends.
    virtual StateCode OnUpdate(float /*dt*/) { return StateCode::none; }
    virtual void OnExit() {}

    static StateCode IdleIf(bool done) { return done ? StateCode::idle : StateCode::none; }

    /// The owner of this state.
    CPlayerEntity* const host;
    /// Seconds from the start to the previous update, so 0 in the first update.
    float passTime = 0;

private:
    std::vector<std::unique_ptr<AbstractState>> copies;
    List objectStack;
    List childStateList;
    AbstractState* parentState = nullptr;
};

}  // namespace tyrsk
