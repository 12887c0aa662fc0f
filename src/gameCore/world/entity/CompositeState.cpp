#include "gameCore/world/entity/CompositeState.h"

namespace tyrsk {

void CompositeState::SetWorkState(Workable* next) {
    if (next == currentWorkState) return;
    if (currentWorkState) currentWorkState->OnStop();
    currentWorkState = next;
}

CompositeState::Workable* CompositeState::SelectNextWorkState() {
    for (const std::unique_ptr<Workable>& state : childStates) {
        if (state->Start()) return state.get();
    }
    return nullptr;
}

bool CompositeState::UpdateWorkState() {
    if (currentWorkState && currentWorkState->Update() == LogicStateUpdateFlag::none) return true;
    SetWorkState(SelectNextWorkState());
    return false;
}

}  // namespace tyrsk
