#pragma once

#include <memory>
#include <vector>

#include "gameCore/world/entity/LogicState.h"

namespace tyrsk {

/// A logic state made of sub-states, of which at most one runs at a time.
class CompositeState : public LogicState {
public:
    class Workable {
    public:
        virtual ~Workable() = default;

        /// If this sub-state should run now, prepares it and returns true.
        virtual bool Start() = 0;
        virtual bool IsCanInterruptedByHighPriorityState() { return true; }
        /// Updates the running sub-state. Any result except `none` ends it.
        virtual LogicStateUpdateFlag Update() = 0;
        virtual void OnStop() = 0;
    };

protected:
    /// Appends a sub-state with a lower priority than all earlier ones.
    template <class State, class... Args>
    State* AddWorkState(Args&&... args) {
        return static_cast<State*>(childStates.emplace_back(std::make_unique<State>(args...)).get());
    }
    /// Makes `next` the current sub-state and stops the previous one, if they differ. `next` may be null.
    void SetWorkState(Workable* next);
    /// Returns the first sub-state that should run now, or null.
    Workable* SelectNextWorkState();
    /// Updates the current sub-state. If there is none, or if it has ended, selects the sub-state for the next frame
    /// and returns false.
    bool UpdateWorkState();

    /// Sorted by priority, highest first.
    std::vector<std::unique_ptr<Workable>> childStates;
    Workable* currentWorkState = nullptr;
};

}  // namespace tyrsk
