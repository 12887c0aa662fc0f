// Sets up the controlled unit and updates it in every frame.
#include "gameCore/world/player/CPlayerEntity.h"

#include <utility>

#include "engine/scene/Engine.h"
#include "engine/scene/Time.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/character/death/DeadNotifyView.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/overlays/HeadText.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/SyncOperation.h"
#include "gameCore/world/player/auto/AutoAttack.h"
#include "gameCore/world/player/auto/AutoUseItems.h"
#include "gameCore/world/player/states/CastStates.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Scene.h"

namespace tyrsk {
namespace {

/// A disciple of this quality looks like a creature, even if its `heroType` is 0.
constexpr int32_t kCreatureLookQuality = 11;

void InterruptChannel(const AbstractState& state) {
    if (const auto* spell = dynamic_cast<const PlayerSpell*>(&state)) {
        CPlayerEntity::SendInterruptSkill(spell->GetSpellSkillId());
    }
}

}  // namespace

CPlayerEntity::CPlayerEntity() : playerSyncOperation(std::make_unique<SyncOperation>()) {}
CPlayerEntity::~CPlayerEntity() = default;

void CPlayerEntity::OnDestroy() {
    if (!Engine::Instance().IsQuitting()) EndStates();
    CEntity::OnDestroy();
}

/// Ends every state. Otherwise the sounds, bars and buttons that the states started would stay for the next role.
void CPlayerEntity::EndStates() {
    if (!mainState) return;
    while (!mainState->ChildStates().empty()) RemoveChildState(mainState->ChildStates().back());
    SetState(nullptr);
    GameAudioManager::Instance().StopLowHpAudio();
}

void CPlayerEntity::InitPlayerRole(GameScene* battleScene, const BaseRoleSync& roleData,
                                   const NET_SIS_get_role_init_state_att& data,
                                   const NET_SIS_goto_new_map& gotoNewMapData) {
    Trans->SetLayer(LayerHelper::playerLayerValue);
    mActorType = Constants::kActorTypePlayerRole;
    shadowLevel = 1;
    InitStates();
    Scene = battleScene;
    InitIdentity(roleData, data);
    ApplyProperty(roleData);  // before the position is set, because a flying unit may be placed on blocked cells
    SetPositionDirectionByModifyGround(gotoNewMapData.pos0, gotoNewMapData.pos2, gotoNewMapData.faceTo0,
                                       gotoNewMapData.faceTo1);
    mapId = gotoNewMapData.dwMapID;
    mapInstanceId = gotoNewMapData.dwInstanceID;

    TrySetupGuildName();
    TrySetupRankName();
    TrySetupSpouseName();
    EnableRigidbody();
    EnableCollider();
    ShowHpBar();
    ShowHeadInfo();
    if (headInfo) headInfo->SetRaised(true);
    InitPlayerBuffList();
    avatar->SetState(dwState);
    InitLook(roleData, data);
    avatar->UpdateAllReplacement();
    InitBehaviour(Position());
}

void CPlayerEntity::InitIdentity(const BaseRoleSync& roleData, const NET_SIS_get_role_init_state_att& data) {
    uid = roleData.dwId;
    level = roleData.nLevel;
    sex = roleData.bySex;
    actorName = RoleNameOf(roleData);
    heroType = roleData.dwTypeId;
    spouseId = roleData.dwSpouseID;
    Trans->SetName(std::to_string(uid));

    prof = data.eClassType;
    if (!IsChief()) {
        autoUse = std::make_unique<AutoUseItem4Pet>(uid);
        return;
    }
    autoUse = std::make_unique<AutoUseItem4Player>();
    n64RoleState = data.n64RoleState;
    pkValue = data.iPKValue;
    tittleId = data.u16ActTitleID0;
    tittleId1 = data.u16ActTitleID1;
    tittleId2 = data.u16ActTitleID2;
}

void CPlayerEntity::TakeControl() {
    EndBehaviour();
    EnableCollider();
    ShowHpBar();
    InitOperateRoleId();
    InitSyncGridMove();
    SetCurrentTarget(nullptr, false);
    PlayerController::ForgetCastSkill();
    watchedHp = hp;
    watchedHpPercent = hpPercent;
    if (IsInState(StateCode::dead)) return;  // this state opens its own death notice
    SetupInitState();
    if (Dead()) DeadNotifyView::Open(nullptr, true);
}

void CPlayerEntity::InitLook(const BaseRoleSync& roleData, const NET_SIS_get_role_init_state_att& data) {
    if (IsChief()) {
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

void CPlayerEntity::InitPositionRotation(const NET_SIS_goto_new_map& order) {
    SetPositionDirectionByModifyGround(order.pos0, order.pos2, order.faceTo0, order.faceTo1);
    // Ends a walk or a dash. Otherwise it would move the player back.
    StopWalking();
    if (IsInForcedMove()) SetState(StateCode::idle);
    SetCurrentTarget(nullptr, false);
    // Clears the waiting cast, which may aim at a point near the old position. The automatic attack must end before
    // that, because it may pass a waiting cast back to the PlayerController when it ends.
    if (logicState == logicStateAutoAttack.get()) StopLogicState();
    PlayerController::ForgetCastSkill();
}

void CPlayerEntity::InitOperateRoleId() {
    playerSyncOperation->operateRoleId = uid;
    Cache<RoleRegion>().SetControllRoleData(uid);
}

void CPlayerEntity::ApplyProperty(const BaseRoleSync& roleData) {
    for (size_t i = 0; i < roleData.nAtt.size(); ++i)
        SetPlayerRemoteAttribute(static_cast<int32_t>(i), roleData.nAtt[i]);
    dwState = roleData.dwState;
}

void CPlayerEntity::InitPlayerBuffList() {
    const BuffList* buffs = Cache<BuffRegion>().GetBuffs(uid);
    buffList = buffs ? *buffs : BuffList();
    for (const auto& buff : buffList) {
        const float remaining = buff->finishTime - Time::Real();
        if (remaining <= 0 || !buff->tmpl) continue;
        PlayBuffEffectIfVisible(*buff->tmpl, remaining);
        RefreshIgnoreBlockState(buff->tmpl->buffSpecialEffect, buff->tmpl->buffSpecialValue, true);
    }
    RefreshBuffShow();
}

void CPlayerEntity::OnPlayerActorUpdate(float dt) {
    if (gcd > 0) gcd -= dt;
    WatchHp();
    avatar->SetState(dwState);
    SyncWallRule();
    const bool wasJoystickHeld = std::exchange(isJoystickHeld, PlayerController::IsJoystickHeld());
    if (isJoystickHeld && !wasJoystickHeld) ShowTipIfBlocked();
    // Discards a skill that was pressed while the player cannot act. Otherwise it would be cast minutes later.
    if (BlockingReason()) PlayerController::ForgetCastSkill();
    if (mainState) {
        if (mainState->IsOperationMovable()) TryStartOperationMove();
        if (mainState->IsOperationCastble()) TryDoOperationCast();
        mainState->Update(dt);
    }
    PlayerSyncLocalOperation();
    UpdateLogicState();
    playerSyncOperation->GiveBackUnusedCooldowns();
}

void CPlayerEntity::ReleaseControl() {
    // Without these two calls, the next role would get this role's target panel and ring, and the server would still
    // assume an automatic fight.
    StopLogicState();
    SetCurrentTarget(nullptr, false);

    Vec3 goal = Position();
    if (mainState) {
        goal = mainState->Goal();
        InterruptChannel(*mainState);
        for (const AbstractState* child : mainState->ChildStates()) InterruptChannel(*child);
    }
    EndStates();
    PlayerSyncLocalOperation();
    InitBehaviour(goal);
}

}  // namespace tyrsk
