#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/player/states/PlayerStateCode.h"

namespace tyrsk {

class CPlayerEntity;

/// What the controlled player is doing: standing, walking, casting, lying dead. There is one main state, and any number
/// of children that run beside it and pass to its successor.
///
/// The main state is always the object in the player's table. A child is a copy, which that object owns and pools.
class AbstractState {
public:
    using StateCode = PlayerStateCode;
    using List = std::vector<AbstractState*>;

    AbstractState(CPlayerEntity* host, int32_t priority, bool lockLogicState)
        : priority(priority), lockLogicState(lockLogicState), host(host) {}
    AbstractState(const AbstractState&) = delete;
    AbstractState& operator=(const AbstractState&) = delete;
    virtual ~AbstractState() = default;

    /// Asked of the main state: whether the stick may start a move, and whether the skill bar may start a cast.
    virtual bool IsOperationMovable() const { return false; }
    virtual bool IsOperationCastble() const { return false; }
    /// The server has refused a move, and the player has been put back.
    virtual void OnMoveRefused() {}
    /// Where the server has the player already: ahead of the present place only in a forced move.
    virtual Vec3 Goal() const;

    void Enter();
    void Exit() { OnExit(); }
    /// One frame of this state, then of its children. A state that is done has the host start its successor.
    void Update(float dt);

    /// A copy, with the values of its last use. Null, with an error logged, for a class that never runs as a child.
    AbstractState* Spawn();
    void Recycle(AbstractState* copy) { objectStack.push_back(copy); }

    void SetStateCode(StateCode code) { stateCode = code; }
    void SetParentState(AbstractState* state) { parentState = state; }
    void AddChildState(AbstractState* child);
    void RemoveChildState(AbstractState* child);
    /// Takes over running children, which are not entered again.
    void SetChildStates(const List& children);
    /// Forgets the children without ending them.
    List TakeChildStates();
    const List& ChildStates() const { return childStateList; }

    /// Where priority is tested, a state replaces only one whose priority is no higher.
    const int32_t priority;
    /// As the main state, it tells the running automation to hold back.
    const bool lockLogicState;
    StateCode stateCode = StateCode::none;

protected:
    /// The animator is not asked before the first, since it may not have switched yet; after the second, an animation
    /// that has not been seen playing is not waited for.
    static constexpr float kAnimationStartTime = 0.3f;
    static constexpr float kAnimationGiveUpTime = 0.36f;

    virtual std::unique_ptr<AbstractState> GenerateCopy() const;
    virtual void OnEnter() {}
    /// The successor, or `none` to stay. A child that gives `idle` simply ends.
    virtual StateCode OnUpdate(float /*dt*/) { return StateCode::none; }
    virtual void OnExit() {}

    static StateCode IdleIf(bool done) { return done ? StateCode::idle : StateCode::none; }

    /// Owns this state.
    CPlayerEntity* const host;
    /// Seconds since the entry, as of the previous update: the first update sees 0.
    float passTime = 0;

private:
    std::vector<std::unique_ptr<AbstractState>> copies;
    List objectStack;
    List childStateList;
    AbstractState* parentState = nullptr;
};

}  // namespace tyrsk
