#include "gameCore/data/DataPool.h"
#include "gameCore/data/routes/Route.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/Names.h"
#include "gameProtocal/tyrsk/RemoteUnit.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"

namespace tyrsk::routes {
namespace {

/// A change to a unit's look, which the player's record follows too.
template <class Message>
void SyncLook(const Message& msg) {
    // TODO(entity): the unit dw_role_id, if any: RemoteSync(msg)
    if (IsPlayerRole(msg.dw_role_id)) Cache().UpdatePlayerRoleAttData(msg);
}

}  // namespace

// Coming and going. Between two scenes there is no unit, and these messages are dropped.

ROUTE(NET_SIS_get_remote_creature_state) {
    // TODO(scene): with a scene, AddUnit(msg)
}

ROUTE(NET_SIS_get_remote_role_state) {
    // TODO(scene): with a scene, AddUnit(msg.RoleData)
}

ROUTE(NET_SIS_remove_remote) {
    // TODO(scene): with a scene, RemoveUnit for each of dw_role_id, from the last to the first
}

// Movement

ROUTE(NET_SIS_synchronize_stand) {
    // TODO(entity): the unit dw_role_id, unless it is the player unit: PushBevStand(msg)
}

ROUTE(NET_SIS_synchronize_walk) {
    // TODO(entity): the unit dw_role_id, unless it is the player unit: PushBevMove(msg)
}

ROUTE(NET_SIS_special_move) {
    // TODO(player): if dw_role_id is the player unit: OnForceMove(msg)
    // TODO(entity): any other unit dw_role_id: PushBevSpecialMove(msg)
}

ROUTE(NET_SIS_move_failed) {
    // TODO(player): the player unit, if any: OnRemoteMoveFailed(msg)
}

// Attributes and states

ROUTE(NET_SIS_mutiple_remote_att_change) {
    // TODO(entity): only with a scene: the unit dw_role_id, if any: RemoteSync(msg); then, unit or not, for each value
    // Cache().UpdateTeamDataBySingleRoleStatusChange(dw_role_id, eType, nValue)
    // TODO(player): after RemoteSync, if that is the player unit's currentTarget: GameUI's targetHeadPanel->Refresh()
}

ROUTE(NET_SIS_single_remote_att_change) {
    // TODO(entity): as above, for the one eType and nValue
    // TODO(player): refresh the target, as above
}

ROUTE(NET_SIS_set_state) {
    // TODO(entity): the unit dw_role_id, if any: RemoteSync(msg)
    if (IsPlayerRole(msg.dw_role_id)) {
        Cache().UpdatePlayerRoleAttData(msg);
    } else {
        Cache().UpdateRoleState(msg);
    }
}

ROUTE(NET_SIS_set_role_state) {
    // TODO(player): if dw_role_id is the player unit: Cache().UpdatePlayerRoleAttData(msg), OnRemoteRoleStateChanged
    // TODO(entity): any other unit dw_role_id: RemoteSync(msg)
}

ROUTE(NET_S2C_remote_creature_evolve) {
    // TODO(entity): the unit dwID, if any, takes msg.dwEvolveTime as its dwEvolveTime
}

ROUTE(NET_SIS_change_creuture_adscription) {
    // TODO(entity): the unit dwCreatureID, if any: UpdateLootBelong(msg)
}

// Looks and names

ROUTE(NET_SIS_avatar_equip_change) {
    SyncLook(msg);
}
ROUTE(NET_SIS_avatar_equip) {
    SyncLook(msg);
}
ROUTE(NET_SIS_remote_role_guild_info_change) {
    SyncLook(msg);
}

ROUTE(NET_S2C_remote_creature_scale) {
    // TODO(entity): the unit dwID, if any: SetBodyScale(msg.fScale)
}

ROUTE(NET_SIS_role_get_some_name) {
    for (const auto& entry : msg.IdName) {
        DataPool::Instance().SetRoleName(entry.dwID, entry.szName.Text());
        // TODO(scene): with a scene, OnUpdateActorName(entry.dwID)
    }
}

ROUTE(NET_SIS_get_guild_name) {
    for (const auto& entry : msg.szGuildName) {
        DataPool::Instance().SetGuildName(entry.dwID, entry.szName.Text());
        // TODO(scene): with a scene, OnUpdateGuildName(entry.dwID)
    }
}

}  // namespace tyrsk::routes
