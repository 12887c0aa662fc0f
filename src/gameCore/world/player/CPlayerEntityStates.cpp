// The table of action states, and the switching between them.
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/TypeName.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/states/CastStates.h"
#include "gameCore/world/player/states/ForcedMoveStates.h"
#include "gameCore/world/player/states/HurtStates.h"
#include "gameCore/world/player/states/PlayerIdle.h"
#include "gameCore/world/player/states/PlayerMove.h"
#include "gameCore/world/player/states/PlayerMoveTo.h"
#include "gameCore/world/player/states/SeatedStates.h"

namespace tyrsk {
namespace {

bool IsInTable(PlayerStateCode stCode) {
    if (stCode < PlayerStateCode::count) return true;
    Logger::Error("error! actionState = {0}", static_cast<int>(stCode));
    return false;
}

}  // namespace

void CPlayerEntity::InitStates() {
    if (Slot(StateCode::idle)) return;
    const auto put = [this](StateCode code, std::unique_ptr<AbstractState> state) {
        state->SetStateCode(code);
        states[static_cast<size_t>(code)] = std::move(state);
    };
    put(StateCode::idle, std::make_unique<PlayerIdle>(this));
    if (GAMECFG::Instance().enableMoveFree) {
        put(StateCode::move, std::make_unique<PlayerMoveFree>(this));
        put(StateCode::moveTo, std::make_unique<PlayerMoveToFree>(this));
    } else {
        put(StateCode::move, std::make_unique<PlayerMoveGrid>(this));
        put(StateCode::moveTo, std::make_unique<PlayerMoveToGrid>(this));
    }
    put(StateCode::injury, std::make_unique<PlayerInjury>(this));
    put(StateCode::dead, std::make_unique<PlayerDead>(this));
    put(StateCode::death, std::make_unique<PlayerDeath>(this));
    put(StateCode::castRequest, std::make_unique<PlayerCastRequest>(this));
    put(StateCode::cast, std::make_unique<PlayerCast>(this));
    put(StateCode::spell, std::make_unique<PlayerSpell>(this));
    put(StateCode::specialMoveTeleport, std::make_unique<PlayerTeleport>(this));
    put(StateCode::specialMoveDash, std::make_unique<PlayerSpecialMoveDash>(this));
    put(StateCode::specialMoveRepel, std::make_unique<PlayerSpecialMoveRepel>(this));
    put(StateCode::stall, std::make_unique<PlayerStall>(this));
    put(StateCode::practice, std::make_unique<PlayerPractice>(this));
}

void CPlayerEntity::SetupInitState() {
    if (IsStalling()) {
        SetState(StateCode::stall);
    } else if (Dead()) {
        TryChangeState<PlayerDeath>(StateCode::death);
    } else if (dwState & Constants::ES_Practice) {
        SetState(StateCode::practice);
    } else {
        SetState(StateCode::idle);
    }
}

AbstractState* CPlayerEntity::Slot(StateCode stCode) const {
    return stCode < StateCode::count ? states[static_cast<size_t>(stCode)].get() : nullptr;
}

void CPlayerEntity::LogBadSlot(StateCode stCode, const std::type_info& wanted) {
    if (!IsInTable(stCode)) return;
    Logger::Error("TrySetState[{0}] not match state! code = {1}", ShortTypeName(wanted), static_cast<int>(stCode));
}

void CPlayerEntity::SetState(StateCode stCode) {
    SetState(IsInTable(stCode) ? Slot(stCode) : nullptr);
}

void CPlayerEntity::SetState(AbstractState* newState) {
    if (newState == mainState) return;
    if (mainState) {
        const AbstractState::List children = mainState->TakeChildStates();
        if (newState) newState->SetChildStates(children);
        mainState->Exit();
    }
    mainState = newState;
    if (mainState) mainState->Enter();
}

void CPlayerEntity::AddChildState(StateCode stCode) {
    AbstractState* const prototype = Slot(stCode);
    if (mainState && prototype && stCode != StateCode::idle) AddChildState(prototype->Spawn());
}

void CPlayerEntity::AddChildState(AbstractState* childState) {
    if (mainState && childState) mainState->AddChildState(childState);
}

void CPlayerEntity::RemoveChildState(AbstractState* childState) {
    if (!mainState) return;
    if (AbstractState* prototype = Slot(childState->stateCode)) prototype->Recycle(childState);
    mainState->RemoveChildState(childState);
}

}  // namespace tyrsk
