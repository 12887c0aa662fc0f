#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// An activity of a unit that the player does not control, such as a walk, a cast or a death. A unit has at most one
/// main behaviour, which can have any number of children that run at the same time.
///
/// The pool of a behaviour's class owns it. Do not use a pointer to a behaviour after the behaviour has ended, because
/// the pool reuses the object.
class AbstractBehaviour {
public:
    /// AddChildState replaces a child of the same kind. It never replaces a child of the kind kNone.
    enum Kind : uint8_t { kNone = 0, kIdle = 1, kMove = 2, kInjury = 4, kDead = 5, kDeath = 6, kCast = 8 };
    using List = std::vector<AbstractBehaviour*>;

    AbstractBehaviour(const AbstractBehaviour&) = delete;
    AbstractBehaviour& operator=(const AbstractBehaviour&) = delete;
    virtual ~AbstractBehaviour() = default;

    /// Starts this behaviour on the unit. Returns false if the behaviour refuses to start.
    bool Enter(CEntity* unit);
    /// Updates this behaviour, then its children from the last to the first. A finished child is removed from its
    /// parent. A finished main behaviour is replaced by BehaviourStand.
    void Update(float dt);
    /// Calls OnExit, clears the list of children without calling their Exit, and returns this object to its pool.
    void Exit();
    /// Returns this and its children to their pools without calling OnExit.
    void Discard();
    void Recycle() { OnRecycle(); }

    /// Starts the child at once. Keeps the child even if it refuses to start.
    void AddChildState(AbstractBehaviour* child);
    void RemoveChildState(AbstractBehaviour* child);
    /// Adopts children that already run. Does not start them again.
    void SetChildStates(const List& children);
    void SetParentState(AbstractBehaviour* state) { parentState = state; }
    const List& ChildStates() const { return childStateList; }

    const uint8_t stateCode;

protected:
    explicit AbstractBehaviour(Kind kind = kNone) : stateCode(kind) {}

    virtual bool OnEnter() { return false; }
    /// Returns true when finished.
    virtual bool OnUpdate(float /*dt*/) { return false; }
    virtual void OnExit() {}
    virtual void OnRecycle() {}

    /// The unit. Not reset when the behaviour ends.
    CEntity* actor = nullptr;
    /// Seconds from the start to the previous update. Starts again from 0 when a move gets a new destination.
    float passTime = 0;

private:
    bool RefuseSelf(const AbstractBehaviour* child) const;

    List childStateList;
    AbstractBehaviour* parentState = nullptr;
};

/// Base of a concrete behaviour T, which needs a public default constructor. An object from the pool may still have the
/// values of its last use.
template <class T, class Base = AbstractBehaviour>
class PooledBehaviour : public Base {
public:
    static T* Aquire() {
        Pool& pool = Pool::Instance();
        if (pool.objectStack.empty()) {
            pool.all.push_back(std::make_unique<T>());
            pool.objectStack.reserve(pool.all.capacity());  // so that returning to the pool never allocates
            return pool.all.back().get();
        }
        T* const behaviour = pool.objectStack.back();
        pool.objectStack.pop_back();
        return behaviour;
    }

protected:
    using Base::Base;
    /// Returns this object to the pool. An override must call this last, because the pool may then reuse the object.
    void OnRecycle() override { Pool::Instance().objectStack.push_back(static_cast<T*>(this)); }

private:
    struct Pool : Singleton<Pool> {
        std::vector<std::unique_ptr<T>> all;
        std::vector<T*> objectStack;
    };
};

}  // namespace tyrsk
