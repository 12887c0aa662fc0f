#include <ranges>

#include "gameCore/data/DataPool.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/world/UnitLookUp.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/TargetHeadPanel.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/Names.h"
#include "gameProtocal/tyrsk/RemoteUnit.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"

namespace tyrsk::routes {
namespace {

/// Applies a change of a unit's look. Also updates the player's role record if the unit is the leader.
template <class Message>
void SyncLook(const Message& msg) {
    if (IsPlayerRole(msg.dw_role_id)) Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoteSync(msg);
}

template <class Message>
void SyncAttributes(const Message& msg) {
    CEntity* unit = GameScene::FindUnit(msg.dw_role_id);
    if (!unit) return;
    unit->RemoteSync(msg);
    if (TargetHeadPanel* panel = TargetHeadPanel::Showing(unit->uid)) panel->Refresh();
}

}  // namespace

// Arrival and removal of units. Without a map, these messages are ignored.

ROUTE(NET_SIS_get_remote_creature_state) {
    if (GameScene* scene = GameScene::Current()) scene->AddUnit(msg);
}

ROUTE(NET_SIS_get_remote_role_state) {
    if (GameScene* scene = GameScene::Current()) scene->AddUnit(msg.RoleData);
}

ROUTE(NET_SIS_remove_remote) {
    GameScene* scene = GameScene::Current();
    if (!scene) return;
    for (const int32_t id : std::views::reverse(msg.dw_role_id)) scene->RemoveUnit(id);
}

// Movement

ROUTE(NET_SIS_synchronize_stand) {
    PassToUnit(msg.dw_role_id, msg, &CPlayerEntity::OnRemoteStand, &CEntity::PushBevStand);
}

ROUTE(NET_SIS_synchronize_walk) {
    if (ControlledUnit(msg.dw_role_id)) return;  // the client has already moved it
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->PushBevMove(msg);
}

ROUTE(NET_SIS_special_move) {
    PassToUnit(msg.dw_role_id, msg, &CPlayerEntity::OnForceMove, &CEntity::PushBevSpecialMove);
}

ROUTE(NET_SIS_move_failed) {
    const int32_t roleId = msg.dwRoleId != 0 ? msg.dwRoleId : Cache<RoleRegion>().ControllorId();
    if (CPlayerEntity* player = ControlledUnit(roleId)) return player->OnRemoteMoveFailed(msg);
    // Moves a leader who is no longer controlled. The refusal of his last step may arrive after the player has taken
    // control of a disciple.
    if (CEntity* unit = GameScene::FindUnit(roleId))
        unit->PushBevStand({msg.curPos0, 0, msg.curPos2}, unit->Rotation());
}

// Attributes and states

ROUTE(NET_SIS_mutiple_remote_att_change) {
    for (const tagRemoteAttValue& change : msg.value) {
        Cache<TeamRegion>().UpdateTeamDataBySingleRoleStatusChange(msg.dw_role_id, change.eType, change.nValue);
    }
    if (!msg.value.empty()) SyncAttributes(msg);
}

ROUTE(NET_SIS_single_remote_att_change) {
    Cache<TeamRegion>().UpdateTeamDataBySingleRoleStatusChange(msg.dw_role_id, msg.eType, msg.nValue);
    SyncAttributes(msg);
}

ROUTE(NET_SIS_set_state) {
    if (IsPlayerRole(msg.dw_role_id)) {
        Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
    } else {
        Cache<RoleRegion>().UpdateRoleState(msg);
    }
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoteSync(msg);
}

ROUTE(NET_SIS_set_role_state) {
    if (IsPlayerRole(msg.dw_role_id)) Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
    PassToUnit(msg.dw_role_id, msg, &CPlayerEntity::OnRemoteRoleStateChanged, &CEntity::RemoteSync);
}

ROUTE(NET_S2C_remote_creature_evolve) {
    if (CEntity* unit = GameScene::FindUnit(msg.dwID)) unit->dwEvolveTime = msg.dwEvolveTime;
}

ROUTE(NET_SIS_change_creuture_adscription) {
    if (CEntity* unit = GameScene::FindUnit(msg.dwCreatureID)) unit->UpdateLootBelong(msg);
}

// Looks and names

ROUTE(NET_SIS_avatar_equip_change) {
    SyncLook(msg);
}
ROUTE(NET_SIS_avatar_equip) {
    SyncLook(msg);
}
ROUTE(NET_SIS_remote_role_guild_info_change) {
    if (IsPlayerRole(msg.dw_role_id)) return Cache<RoleRegion>().SetPlayerGuild(msg.dwGuildID, msg.n8GuildPos);
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoteSync(msg);
}

ROUTE(NET_S2C_remote_creature_scale) {
    if (CEntity* unit = GameScene::FindUnit(msg.dwID)) unit->SetBodyScale(msg.fScale);
}

ROUTE(NET_SIS_role_get_some_name) {
    for (const auto& entry : msg.IdName) {
        DataPool::Instance().SetRoleName(entry.dwID, entry.szName.Text());
        if (GameScene* scene = GameScene::Current()) scene->OnUpdateActorName(entry.dwID);
    }
}

ROUTE(NET_SIS_get_guild_name) {
    for (const auto& entry : msg.szGuildName) {
        DataPool::Instance().SetGuildName(entry.dwID, entry.szName.Text());
        if (GameScene* scene = GameScene::Current()) scene->OnUpdateGuildName(entry.dwID);
    }
}

}  // namespace tyrsk::routes
