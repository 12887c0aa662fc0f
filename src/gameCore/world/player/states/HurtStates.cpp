#include "gameCore/world/player/states/HurtStates.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/character/death/DeadNotifyView.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/UnitState.h"

namespace tyrsk {
namespace {

using HurtState = GameAvatar::HurtState;

constexpr float kDeadNoticeDelay = 2;

}  // namespace

void PlayerInjury::OnEnter() {
    if (host->hp > 0) host->avatar->SetAnimateHurtState(HurtState::Hurt);
    isHadPlayStateAnim = false;
}

PlayerStateCode PlayerInjury::OnUpdate(float) {
    if (passTime < kAnimationStartTime) return StateCode::none;
    float t = 0;
    switch (host->avatar->GetPlayingState(t, GameAvatar::HurtLayer)) {
        case GameAvatar::PlayingState::inState: isHadPlayStateAnim = true; return StateCode::none;
        case GameAvatar::PlayingState::outState: return IdleIf(isHadPlayStateAnim || passTime >= kAnimationGiveUpTime);
        case GameAvatar::PlayingState::error: break;
    }
    return StateCode::idle;
}

void PlayerInjury::OnExit() {
    if (host->hp > 0 && !host->Dead()) host->avatar->SetAnimateHurtState(HurtState::None);
}

void PlayerDead::InitShowDeadMessageData(const NET_SIS_role_dead* data) {
    if (data && data->nCanYuandiFuHuo != 0) data = nullptr;
    isNeedShowDeadMessage = data != nullptr;
    deadMessageIsNormalRelive = data && data->normal_relive == 0;
    deadMessageKiller = data ? data->dwSrcRoleID : 0;
    deadMessageAppendInfo.clear();
    if (!data) return;
    for (const SDeadLootItem& lost : data->sinfo) {
        if (const auto* item = config::ItemTmpl::Find(lost.dwTypeId)) {
            deadMessageAppendInfo += Format("\n<color=#ff0000>掉落:</color>{0}*{1}", item->name, lost.num);
        }
    }
}

void PlayerDead::OnEnter() {
    Logger::Debug("死亡");
    hasSeenDeadBit = false;
    host->avatar->SetAnimateHurtState(HurtState::Dead);
    host->PlayDeadAudio();
}

PlayerStateCode PlayerDead::OnUpdate(float) {
    // Waits for the dead bit only for a moment. If the player has already been revived, the bit never appears.
    if (!host->Dead() && (hasSeenDeadBit || passTime >= kDeadNoticeDelay)) return StateCode::idle;
    hasSeenDeadBit = host->Dead();
    host->avatar->SetAnimateHurtState(HurtState::Dead);
    if (isNeedShowDeadMessage && passTime >= kDeadNoticeDelay) ShowDeadMessageBox();
    return StateCode::none;
}

void PlayerDead::OnExit() {
    host->avatar->SetAnimateHurtState(HurtState::None);
}

void PlayerDead::ShowDeadMessageBox() {
    DeadNotifyView::Open(GameScene::FindUnit(deadMessageKiller), deadMessageIsNormalRelive, deadMessageAppendInfo);
    InitShowDeadMessageData(nullptr);
}

void PlayerDeath::OnEnter() {
    host->avatar->SetAnimateHurtState(HurtState::Dead);
}

PlayerStateCode PlayerDeath::OnUpdate(float) {
    if (!host->Dead()) return StateCode::idle;
    // Repeated in every frame, because the model may still be loading when this state starts.
    host->avatar->SetAnimateHurtState(HurtState::Dead);
    return StateCode::none;
}

void PlayerDeath::OnExit() {
    host->avatar->SetAnimateHurtState(HurtState::None);
}

}  // namespace tyrsk
