// Setting the controlled unit up, and its frame.
#include "gameCore/world/player/CPlayerEntity.h"

#include <utility>

#include "engine/scene/Engine.h"
#include "engine/scene/Time.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/character/death/DeadNotifyView.h"
#include "gameCore/character/death/DeathView.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/SyncOperation.h"
#include "gameCore/world/player/states/CastStates.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Scene.h"

namespace tyrsk {
namespace {

/// A disciple of this quality looks like a creature, as heroes and pets do.
constexpr int32_t kCreatureLookQuality = 11;

}  // namespace

CPlayerEntity::CPlayerEntity() : playerSyncOperation(std::make_unique<SyncOperation>()) {}
CPlayerEntity::~CPlayerEntity() = default;

void CPlayerEntity::OnDestroy() {
    // The looping sounds and the cast bar outlive the map, so whatever started them has to end.
    if (mState && !Engine::Instance().IsQuitting()) {
        while (!mState->ChildStates().empty()) RemoveChildState(mState->ChildStates().back());
        SetState(nullptr);
        GameAudioManager::Instance().StopLowHpAudio();
    }
    CEntity::OnDestroy();
}

void CPlayerEntity::InitPlayerRole(GameScene* battleScene, const NET_SIS_get_role_init_state_att& data,
                                   const NET_SIS_goto_new_map& gotoNewMapData) {
    InitIdentity(battleScene, data.baseRole, data, gotoNewMapData);
    ApplyProperty(data);
    SetBodyScale();
    InitPresence();
    avatar->InitAvatarData(data);
    FinishInit();
}

void CPlayerEntity::InitPlayerRole(GameScene* battleScene, const BaseRoleSync& roleData,
                                   const NET_SIS_get_role_init_state_att& data,
                                   const NET_SIS_goto_new_map& gotoNewMapData) {
    InitIdentity(battleScene, roleData, data, gotoNewMapData);
    if (!IsChief()) _petAutoUse = std::make_unique<AutoUseItem4Pet>(uid);
    ApplyProperty(roleData, data.ePKState);
    InitPresence();
    InitFamilyLook(roleData, data);
    SetBodyScale();
    FinishInit();
}

void CPlayerEntity::InitIdentity(GameScene* battleScene, const BaseRoleSync& roleData,
                                 const NET_SIS_get_role_init_state_att& data, const NET_SIS_goto_new_map& order) {
    isHadInited = false;
    Trans->SetLayer(LayerHelper::playerLayerValue);
    mActorType = Constants::kActorTypePlayerRole;
    shadowLevel = 1;
    InitStates();

    Scene = battleScene;
    uid = roleData.dwId;
    level = roleData.nLevel;
    sex = roleData.bySex;
    actorName = roleData.szName.Text();
    heroType = roleData.dwTypeId;
    spouseId = roleData.dwSpouseID;
    Trans->SetName(std::to_string(uid));

    prof = data.eClassType;
    pkValue = data.iPKValue;
    tittleId = data.u16ActTitleID0;
    tittleId1 = data.u16ActTitleID1;
    tittleId2 = data.u16ActTitleID2;
    guildId = data.dwGuildID;
    guildTag = data.eGuildPos;
    teamId = data.dwTeamId;
    n64RoleState = data.n64RoleState;

    dwState = roleData.dwState;  // who flies may be anywhere
    InitPositionRotation(order);
    mapId = order.dwMapID;
    mapInstanceId = order.dwInstanceID;
    monsterHost = 0;
    monsterTmpl = nullptr;
    InitOperateRoleId();

    TrySetupGuildName();
    TrySetupRankName();
    TrySetupSpouseName();
    EnableCollider();
    EnableRigidbody();
}

void CPlayerEntity::InitPresence() {
    ShowHpBar();
    ShowHeadInfo();
    SetupInitState();
    InitPlayerBuffList();
    avatar->SetUnitInfo(uid);
    avatar->SetState(dwState);
}

void CPlayerEntity::InitFamilyLook(const BaseRoleSync& roleData, const NET_SIS_get_role_init_state_att& data) {
    if (roleData.dwTypeId == 0) {
        avatar->InitAvatarData(roleData, &data.AvatarEquip.sAvatarEquipBase);
        return;
    }
    const auto* hero = config::HeroQualification::Find(roleData.dwTypeId);
    if (hero && (hero->heroType != 0 || hero->quality == kCreatureLookQuality)) {
        monsterTmpl = config::MonsterTmpl::Find(hero->indexMonsterId);
    }
    if (monsterTmpl) {
        avatar->UpdateAvatarData(uid);
        avatar->InitMonsterAvatar(monsterTmpl->modelId);
    } else {
        avatar->InitAvatarData(roleData, nullptr);
        avatar->UpdateAvatarData(uid);
        avatar->SetupByAvatarData();
    }
}

void CPlayerEntity::FinishInit() {
    avatar->UpdateAllReplacement();
    if (Dead()) ShowDeathOnArrival();
    isHadInited = true;
}

void CPlayerEntity::ShowDeathOnArrival() const {
    const auto ui = GameUI::Instance();
    if (const auto& record = Cache().sDeadRecord; record && ui) {
        DeathView::Show(*record);
    } else {
        DeadNotifyView::Open(nullptr, true);
    }
}

void CPlayerEntity::InitPositionRotation(const NET_SIS_goto_new_map& order) {
    SetPositionDirectionByModifyGround(order.pos0, order.pos2, order.faceTo0, order.faceTo1);
    StopWalking();  // or the walk would take the player straight back
    SetCurrentTarget(nullptr, false);
}

void CPlayerEntity::InitOperateRoleId() {
    playerSyncOperation->operateRoleId = uid;
    Cache().SetControllRoleData(uid);
}

void CPlayerEntity::ApplyProperty(const BaseRoleSync& roleData, int32_t pkState) {
    for (size_t i = 0; i < roleData.nAtt.size(); ++i)
        SetPlayerRemoteAttribute(static_cast<int32_t>(i), roleData.nAtt[i]);
    pkMode = pkState;
    dwState = roleData.dwState;
}

void CPlayerEntity::ApplyProperty(const NET_SIS_get_role_init_state_att& data) {
    ApplyProperty(data.baseRole, data.ePKState);
}

void CPlayerEntity::InitPlayerBuffList() {
    const BuffList* buffs = Cache().GetBuffs(uid);
    buffList = buffs ? *buffs : BuffList();
    for (const auto& buff : buffList) {
        const float remaining = buff->finishTime - Time::Real();
        if (remaining <= 0 || !buff->tmpl) continue;
        PlayBuffEffectIfVisible(*buff->tmpl, remaining);
        RefreshIgnoreBlockState(buff->tmpl->buffSpecialEffect, buff->tmpl->buffSpecialValue, true);
    }
}

void CPlayerEntity::OnPlayerActorUpdate(float dt) {
    if (gcd > 0) gcd -= dt;
    avatar->SetState(dwState);
    const bool wasSteering = std::exchange(isSteering, PlayerController::IsSteering());
    if (isSteering && !wasSteering) RefusesOrders();
    // What is pressed meanwhile would be cast minutes later, when the server ends the state.
    if (WhatHolds()) PlayerController::ForgetCastSkill();
    if (mState) {
        if (mState->IsOperationMovable()) TryStartOperationMove();
        if (mState->IsOperationCastble()) TryDoOperationCast();
        mState->Update(dt);
    }
    PlayerSyncLocalOperation();
    UpdateLogicState();
    playerSyncOperation->GiveBackUnusedCooldowns();
    TryUseOwnItems();
}

void CPlayerEntity::ReleaseControl() {
    // The target's panel and ring, the waiting cast and the server's idea of an automatic fight are the next role's.
    StopLogicState();
    SetCurrentTarget(nullptr, false);
    PlayerController::ForgetCastSkill();
    StopWalking();
    // A channel would keep the cast bar, which is the next role's.
    if (const auto* spell = dynamic_cast<PlayerSpell*>(mState)) {
        SendInterruptSkill(spell->GetSpellSkillId());
        SetState(StateCode::idle);
    }
    EndScan();
    PlayerSyncLocalOperation();
}

bool CPlayerEntity::IsParked() const {
    return Scene && Scene->lastPlayerActor.Get() == this;
}

void CPlayerEntity::OnPlayerActorUpdateOnly(float dt) {
    avatar->SetState(dwState);
    if (mState) mState->Update(dt);
    TryUseOwnItems();
}

/// A steered disciple has her own settings, like every other companion.
void CPlayerEntity::TryUseOwnItems() {
    if (IsChief() && !Dead()) PlayerAutoUse.TryAutoUseItem(Time::Real());
}

}  // namespace tyrsk
