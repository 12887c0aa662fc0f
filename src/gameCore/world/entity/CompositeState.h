#pragma once

#include <memory>
#include <vector>

#include "gameCore/world/entity/LogicState.h"

namespace tyrsk {

/// A logic state made of sub-states, of which at most one runs: the first in the list that wants to.
class CompositeState : public LogicState {
public:
    class Workable {
    public:
        virtual ~Workable() = default;

        /// Whether it wants to run now.
        virtual bool Start() = 0;
        virtual bool IsCanInterruptedByHighPriorityState() { return true; }
        /// Anything but `none` ends it.
        virtual LogicStateUpdateFlag Update() = 0;
        virtual void OnStop() = 0;
    };

protected:
    /// Appends a sub-state, less urgent than those before it.
    template <class State, class... Args>
    State* AddWorkState(Args&&... args) {
        return static_cast<State*>(childStates.emplace_back(std::make_unique<State>(args...)).get());
    }
    /// Stops the present sub-state, unless that is `next`, which may be null.
    void SetWorkState(Workable* next);
    /// Null when none wants to run.
    Workable* SelectNextWorkState();
    /// Runs the present sub-state for a frame. When there is none or it has ended, chooses the one for the next frame
    /// and gives false.
    bool UpdateWorkState();

    /// The most urgent first.
    std::vector<std::unique_ptr<Workable>> childStates;
    Workable* currentWorkState = nullptr;
};

}  // namespace tyrsk
