#include <algorithm>

#include "gameConfigs/tables/FabaoTmpl.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/companion/FaBaoAction.h"
#include "gameCore/world/entity/companion/FaBaoBehaviourFollow.h"
#include "gameCore/world/entity/companion/FaBaoBehaviourMove.h"
#include "gameCore/world/entity/household/ActorAction.h"

namespace tyrsk {
namespace {

bool IsOfType(const Ref<CEntity>& companion, int32_t type) {
    return companion && companion->fabaoItemTmpl && companion->fabaoItemTmpl->fabaoType == type;
}

}  // namespace

void CEntity::TryAddFaBao(int32_t id, CEntity* entity) {
    // Removes the previous companion of this equipment position from the game's map, because no other code does.
    if (CEntity* replaced = TryGetFaBao(id); replaced && replaced != entity) replaced->OnRemoteRemoved();
    FabaoDic[id] = entity;
    entity->SetHidden(hidden);
}

CEntity* CEntity::TryGetFaBao(int32_t id) const {
    const Ref<CEntity>* found = FabaoDic.Find(id);
    return found ? found->Get() : nullptr;
}

void CEntity::TryRemoveFaBao(int32_t id) {
    CEntity* companion = TryGetFaBao(id);
    FabaoDic.erase(id);
    if (companion) companion->OnRemoteRemoved();
}

int32_t CEntity::GetFaBaoCountByType(int32_t type) const {
    return int32_t(std::ranges::count_if(FabaoDic, [type](const auto& entry) { return IsOfType(entry.second, type); }));
}

int32_t CEntity::GetFaBaoIdx(int32_t type, int32_t pos) const {
    int32_t count = 0;
    for (const auto& [position, companion] : FabaoDic) {
        if (IsOfType(companion, type)) ++count;
        if (position == pos) break;
    }
    return count;
}

void CEntity::TryUpdateFaBaoLayer(std::string_view layer) {
    for (const auto& [position, companion] : FabaoDic) {
        if (companion) companion->avatar->SetLayer(layer);
    }
}

void CEntity::DoFaBaoUpdate(float dt) {
    for (const auto& [position, companion] : FabaoDic) {
        if (companion) companion->RunBehaviourAndLogic(dt);
    }
}

void CEntity::PushBevFollow(int32_t followRoleId) {
    StartBehaviour(FaBaoBehaviourFollow::Aquire(followRoleId));
}

void CEntity::PushBeizerMoveTo(int32_t targetActorId) {
    FaBaoBehaviourMove* flight = FaBaoBehaviourMove::Aquire();
    flight->InitMove(targetActorId);
    StartBehaviour(flight);
}

void CEntity::SetLogicState(LogicState* nlst) {
    if (nlst == logicState) return;
    if (logicState) logicState->OnExit();
    logicState = nlst;
    if (nlst) nlst->OnEnter();
}

void CEntity::StartAutoPartrol(EntityActionState state) {
    if (!logicStateAction) logicStateAction = std::make_unique<ActorAction>(this);
    DiscardBehaviour();
    logicStateAction->Init(state);
    SetLogicState(logicStateAction.get());
}

void CEntity::StartWork(EntityWorkState state) {
    if (!logicStateWork) logicStateWork = std::make_unique<ActorWork>(this);
    DiscardBehaviour();
    logicStateWork->Init(state);
    SetLogicState(logicStateWork.get());
}

FaBaoAction& CEntity::CompanionAction() {
    if (!logicStateFaBao) logicStateFaBao = std::make_unique<FaBaoAction>(this);
    return *logicStateFaBao;
}

void CEntity::StartFaBaoAction(FaBaoActionState state) {
    CompanionAction().InitState(state);
    SetLogicState(&CompanionAction());
}

void CEntity::ChangeFaBaoToBattle(int32_t targetActorId) {
    CompanionAction().targetActorId = targetActorId;
    CompanionAction().InitState(FaBaoActionState::MoveToTarget);
}

}  // namespace tyrsk
