#include "gameCore/world/entity/companion/FaBaoAction.h"

#include <utility>

#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/companion/FaBaoBehaviourFollow.h"
#include "gameCore/world/entity/companion/FaBaoBehaviourMove.h"

namespace tyrsk {

/// Starts one movement of the companion. Ends when another behaviour has replaced that movement.
class FaBaoAction::Action : public Workable {
public:
    Action(FaBaoAction& owner, FaBaoActionState state) : actorAction(owner), host(*owner.host), state(state) {}

    bool Start() final { return actorAction.entityActionState == state; }
    void OnStop() final { hasStartedMotion = false; }

    LogicStateUpdateFlag Update() final {
        if (actorAction.targetActorId == kNoTarget) return LogicStateUpdateFlag::finished;
        if (IsInMotion()) return LogicStateUpdateFlag::none;
        if (std::exchange(hasStartedMotion, !hasStartedMotion)) {
            OnMotionEnded();
            return LogicStateUpdateFlag::finished;
        }
        StartMotion();
        return LogicStateUpdateFlag::none;
    }

protected:
    virtual bool IsInMotion() const { return dynamic_cast<const FaBaoBehaviourFollow*>(host.CurBev()); }
    virtual void StartMotion() { host.PushBevFollow(actorAction.targetActorId); }
    virtual void OnMotionEnded() {}

    FaBaoAction& actorAction;
    CEntity& host;

private:
    const FaBaoActionState state;
    bool hasStartedMotion = false;
};

class FaBaoAction::ActionFollow final : public Action {
public:
    explicit ActionFollow(FaBaoAction& owner) : Action(owner, FaBaoActionState::Follow) {}
};

class FaBaoAction::ActionMoveTo final : public Action {
public:
    explicit ActionMoveTo(FaBaoAction& owner) : Action(owner, FaBaoActionState::MoveToTarget) {}

private:
    bool IsInMotion() const override { return dynamic_cast<const FaBaoBehaviourMove*>(host.CurBev()); }
    void StartMotion() override { host.PushBeizerMoveTo(actorAction.targetActorId); }
    void OnMotionEnded() override {
        const bool isHome = actorAction.targetActorId == host.ownerID;
        actorAction.InitState(isHome ? FaBaoActionState::Follow : FaBaoActionState::Battle);
    }
};

/// Follows the enemy, then flies back to the owner.
class FaBaoAction::ActionBattle final : public Action {
public:
    explicit ActionBattle(FaBaoAction& owner) : Action(owner, FaBaoActionState::Battle) {}

private:
    void OnMotionEnded() override {
        actorAction.targetActorId = host.ownerID;
        actorAction.InitState(FaBaoActionState::MoveToTarget);
    }
};

FaBaoAction::FaBaoAction(CEntity* host) : targetActorId(host->ownerID), host(host) {
    AddWorkState<ActionFollow>(*this);
    AddWorkState<ActionMoveTo>(*this);
    AddWorkState<ActionBattle>(*this);
}

void FaBaoAction::InitState(FaBaoActionState state) {
    if (state == entityActionState) return;
    entityActionState = state == FaBaoActionState::None ? FaBaoActionState::Follow : state;
    SetWorkState(nullptr);
}

LogicStateUpdateFlag FaBaoAction::OnUpdate(bool) {
    UpdateWorkState();
    return LogicStateUpdateFlag::none;
}

}  // namespace tyrsk
