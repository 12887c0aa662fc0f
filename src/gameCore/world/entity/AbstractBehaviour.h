#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// Shows one report of the server on a unit that the client does not control: a walk, a cast, a death. A unit runs one
/// main behaviour and any number of children beside it. Behaviours change looks and place only; they send nothing.
///
/// The pool of its class owns every behaviour. A pointer to one is good from Aquire until it exits.
class AbstractBehaviour {
public:
    /// A new child replaces the child of the same kind, unless that is kNone.
    enum Kind : uint8_t { kNone = 0, kIdle = 1, kMove = 2, kInjury = 4, kDead = 5, kDeath = 6, kCast = 8 };
    using List = std::vector<AbstractBehaviour*>;

    AbstractBehaviour(const AbstractBehaviour&) = delete;
    AbstractBehaviour& operator=(const AbstractBehaviour&) = delete;
    virtual ~AbstractBehaviour() = default;

    /// Starts as the unit's main behaviour; false is a refusal.
    bool Enter(CEntity* unit);
    /// One frame: this, then the children from the newest. When finished, a child leaves its parent and a main
    /// behaviour gives way to a stand.
    void Update(float dt);
    /// Runs OnExit, forgets the children without ending them, and returns to the pool.
    void Exit();
    /// Returns this and its children to their pools without any OnExit: for a unit that has gone.
    void Discard();
    void Recycle() { OnRecycle(); }

    /// The child starts at once, and stays even if it refuses.
    void AddChildState(AbstractBehaviour* child);
    void RemoveChildState(AbstractBehaviour* child);
    /// Takes over running children, which are not entered again.
    void SetChildStates(const List& children);
    void SetParentState(AbstractBehaviour* state) { parentState = state; }
    const List& ChildStates() const { return childStateList; }

    const uint8_t stateCode;

protected:
    explicit AbstractBehaviour(Kind kind = kNone) : stateCode(kind) {}

    virtual bool OnEnter() { return false; }
    /// True when finished.
    virtual bool OnUpdate(float /*dt*/) { return false; }
    virtual void OnExit() {}
    virtual void OnRecycle() {}

    /// Outlives the behaviour's run.
    CEntity* actor = nullptr;
    /// Seconds since the start, as of the previous update: the first update sees 0.
    float passTime = 0;

private:
    bool RefuseSelf(const AbstractBehaviour* child) const;

    List childStateList;
    AbstractBehaviour* parentState = nullptr;
};

/// Base of a concrete behaviour T, which needs a public default constructor. An object comes back from the pool with
/// the values of its last use.
template <class T, class Base = AbstractBehaviour>
class PooledBehaviour : public Base {
public:
    static T* Aquire() {
        Pool& pool = Pool::Instance();
        if (pool.objectStack.empty()) {
            pool.all.push_back(std::make_unique<T>());
            pool.objectStack.reserve(pool.all.capacity());  // so that giving back never allocates
            return pool.all.back().get();
        }
        T* const behaviour = pool.objectStack.back();
        pool.objectStack.pop_back();
        return behaviour;
    }

protected:
    using Base::Base;
    /// An override calls this last.
    void OnRecycle() override { Pool::Instance().objectStack.push_back(static_cast<T*>(this)); }

private:
    struct Pool : Singleton<Pool> {
        std::vector<std::unique_ptr<T>> all;
        std::vector<T*> objectStack;
    };
};

}  // namespace tyrsk
