#include "gameCore/world/entity/AbstractBehaviour.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/behaviours/MoveBehaviours.h"

namespace tyrsk {

bool AbstractBehaviour::Enter(CEntity* unit) {
    actor = unit;
    passTime = 0;
    return OnEnter();
}

void AbstractBehaviour::Update(float dt) {
    const bool finished = OnUpdate(dt);
    for (size_t i = childStateList.size(); i-- > 0;) {
        if (i < childStateList.size()) childStateList[i]->Update(dt);
    }
    passTime += dt;
    if (!finished) return;

    if (parentState) {
        parentState->RemoveChildState(this);
    } else {
        actor->StartBehaviour(BehaviourStand::Aquire(actor->Position(), actor->Rotation()));
    }
}

void AbstractBehaviour::Exit() {
    OnExit();
    childStateList.clear();
    parentState = nullptr;
    OnRecycle();
}

void AbstractBehaviour::Discard() {
    for (AbstractBehaviour* child : childStateList) child->Discard();
    childStateList.clear();
    parentState = nullptr;
    OnRecycle();
}

void AbstractBehaviour::AddChildState(AbstractBehaviour* child) {
    if (RefuseSelf(child)) return;
    child->parentState = this;

    const auto sameKind = std::ranges::find(childStateList, child->stateCode, &AbstractBehaviour::stateCode);
    if (child->stateCode != kNone && sameKind != childStateList.end()) {
        (*sameKind)->Exit();
        *sameKind = child;
    } else {
        childStateList.push_back(child);
    }
    child->Enter(actor);
}

void AbstractBehaviour::RemoveChildState(AbstractBehaviour* child) {
    const auto found = std::ranges::find(childStateList, child);
    if (found == childStateList.end()) return;
    childStateList.erase(found);
    child->Exit();
}

void AbstractBehaviour::SetChildStates(const List& children) {
    childStateList.clear();
    for (AbstractBehaviour* child : children) {
        if (RefuseSelf(child)) continue;
        childStateList.push_back(child);
        child->parentState = this;
    }
}

bool AbstractBehaviour::RefuseSelf(const AbstractBehaviour* child) const {
    if (child != this) return false;
    Logger::Error("AbstractBehaviour尝试添加自身为子状态==>{0}", int(stateCode));
    return true;
}

}  // namespace tyrsk
