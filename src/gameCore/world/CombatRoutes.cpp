#include "gameCore/character/death/DeadNotifyView.h"
#include "gameCore/character/head/PlayerHeadPanel.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/UnitLookUp.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/TargetHeadPanel.h"
#include "gameCore/world/player/hud/TargetSelectShow.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk::routes {
namespace {

void RefreshTargetBuffs(int32_t unitId) {
    if (TargetHeadPanel* panel = TargetHeadPanel::Showing(unitId)) panel->RefreshBuff();
}

}  // namespace

// The buffs of a unit are stored even while the unit is not on the map.

ROUTE(NET_SIS_add_role_buffer) {
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->AddBuff(msg.Buff);
    Cache<BuffRegion>().AddRoleBuff(msg);
    RefreshTargetBuffs(msg.dw_role_id);
}

ROUTE(NET_SIS_remove_role_buffer) {
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoveBuff(msg.dwBuffTypeID);
    Cache<BuffRegion>().RemoveRoleBuff(msg);
    RefreshTargetBuffs(msg.dw_role_id);
}

ROUTE(NET_SIS_update_role_buffer) {
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->UpdateBuff(msg.Buff);
    Cache<BuffRegion>().UpdateRoleBuff(msg);
    RefreshTargetBuffs(msg.dw_role_id);
}

// Casts and hits

ROUTE(NET_SIS_skill) {
    if (CEntity* unit = GameScene::FindUnit(msg.dwSrcRoleID)) unit->OnSyncSkillCast(msg);
}

ROUTE(skill::NET_SIS_skill_interrupt) {
    PassToUnit(msg.dwRoleId, msg, &CPlayerEntity::InterruptPlayerSpell, &CEntity::InterruptSpell);
}

ROUTE(NET_S2C_Skill_Bullet) {
    if (GameScene* scene = GameScene::Current()) scene->AddBullet(msg);
}

ROUTE(NET_S2C_Del_Skill_Bullet) {
    if (GameScene* scene = GameScene::Current()) scene->RemoveBullet(msg.dwID);
}

ROUTE(NET_SIS_role_hp_change) {
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoteSync(msg);
}

// Death and revival

ROUTE(NET_SIS_role_dead) {
    CEntity* unit = GameScene::FindUnit(msg.dw_role_id);
    if (!unit) return;
    CPlayerEntity* const own = unit->AsPlayer();
    if (!own) return unit->PushBevDead(msg);

    own->OnDead(msg);
    if (own->currentTarget() == unit) own->SetCurrentTarget(nullptr, false);
    // This must come last, because returning control to the leader removes the disciple's unit.
    GameScene::Current()->SetControllActor(Cache<RoleRegion>().playerRoleId());
}

ROUTE(NET_SIS_role_revive) {
    const bool revived = msg.dw_error_code == 0;
    if (IsPlayerRole(msg.dw_role_id)) {
        if (revived) Cache<RoleRegion>().sDeadRecord.reset();
        DeadNotifyView::OnReviveAnswered(Refused("E_Combat", msg.dw_error_code));
    }
    if (revived) PassToUnit(msg.dw_role_id, msg, &CPlayerEntity::OnRevive, &CEntity::PushBevRevive);
}

// Fights between players

/// The PK mode belongs to the player, not to one role. The request names no role, and the reply names the role that was
/// controlled at that time.
ROUTE(NET_SIS_change_pk_state) {
    if (msg.dwError != 0) {
        if (const auto ui = GameUI::Instance(); ui && ui->playerHeadPanel) ui->playerHeadPanel->RefreshPkMode();
        ErrorTip("E_PK", msg.dwError);
    } else if (Cache<RoleRegion>().GetRoleData(msg.dw_role_id)) {
        Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
        if (TargetSelectShow* ring = TargetSelectShow::Instance()) ring->RefreshColor();
    }
}

ROUTE(NET_SIS_change_pk_value) {
    if (IsPlayerRole(msg.dw_role_id)) Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoteSync(msg);
}

}  // namespace tyrsk::routes
