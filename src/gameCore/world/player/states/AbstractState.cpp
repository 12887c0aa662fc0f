#include "gameCore/world/player/states/AbstractState.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Logger.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {

Vec3 AbstractState::Goal() const {
    return host->Position();
}

void AbstractState::Enter() {
    passTime = 0;
    OnEnter();
}

void AbstractState::Update(float dt) {
    const StateCode next = OnUpdate(dt);
    // Uses an index, because a child that ends is removed from the list, and may append the next state.
    for (size_t i = 0; i < childStateList.size();) {
        AbstractState* const child = childStateList[i];
        child->Update(dt);
        if (i < childStateList.size() && childStateList[i] == child) ++i;
    }
    passTime += dt;

    if (next == StateCode::none) return;
    if (parentState) {
        host->RemoveChildState(this);
        host->AddChildState(next);
    } else {
        host->SetState(next);
    }
}

std::unique_ptr<AbstractState> AbstractState::GenerateCopy() const {
    Logger::Error("GenerateCopy not implemented");
    return nullptr;
}

AbstractState* AbstractState::Spawn() {
    if (!objectStack.empty()) {
        AbstractState* const copy = objectStack.back();
        objectStack.pop_back();
        return copy;
    }
    auto copy = GenerateCopy();
    if (!copy) return nullptr;
    copy->SetStateCode(stateCode);
    return copies.emplace_back(std::move(copy)).get();
}

void AbstractState::AddChildState(AbstractState* child) {
    if (child == this) {
        Logger::Error("AbstractState尝试添加自身为子状态");
        return;
    }
    child->SetParentState(this);
    childStateList.push_back(child);
    child->Enter();
}

void AbstractState::RemoveChildState(AbstractState* child) {
    if (const auto found = std::ranges::find(childStateList, child); found != childStateList.end()) {
        childStateList.erase(found);
    }
    child->Exit();
}

void AbstractState::SetChildStates(const List& children) {
    childStateList.clear();
    for (AbstractState* child : children) {
        if (child == this) {
            Logger::Error("AbstractState尝试添加自身为子状态==>{0}", static_cast<int>(stateCode));
            continue;
        }
        child->SetParentState(this);
        childStateList.push_back(child);
    }
}

AbstractState::List AbstractState::TakeChildStates() {
    return std::exchange(childStateList, {});
}

}  // namespace tyrsk
