#include "gameCore/data/routes/Route.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk::routes {

// Buffs are kept for every unit that the server names, on the map or not.

ROUTE(NET_SIS_add_role_buffer) {
    // TODO(entity): the unit dw_role_id, if any: AddBuff(msg.Buff)
    // TODO(player): if that is the player unit's currentTarget: GameUI's targetHeadPanel, if any: RefreshBuff()
    Cache().AddRoleBuff(msg);
}

ROUTE(NET_SIS_remove_role_buffer) {
    // TODO(entity): the unit dw_role_id, if any: RemoveBuff(msg.dwBuffTypeID)
    // TODO(player): refresh the target's buffs, as above
    Cache().RemoveRoleBuff(msg);
}

ROUTE(NET_SIS_update_role_buffer) {
    // TODO(entity): the unit dw_role_id, if any: UpdateBuff(msg.Buff)
    // TODO(player): refresh the target's buffs, as above
    Cache().UpdateRoleBuff(msg);
}

// Casts and hits

ROUTE(NET_SIS_skill) {
    // TODO(entity): the unit dwSrcRoleID, if any: OnSyncSkillCast(msg)
}

ROUTE(skill::NET_SIS_skill_interrupt) {
    // TODO(player): if dwRoleId is the player unit: InterruptPlayerSpell
    // TODO(entity): any other unit dwRoleId: InterruptSpell
}

ROUTE(NET_S2C_Skill_Bullet) {
    // TODO(scene): with a scene, AddBullet(msg)
}

ROUTE(NET_S2C_Del_Skill_Bullet) {
    // TODO(scene): with a scene, RemoveBullet(msg.dwID)
}

ROUTE(NET_SIS_role_hp_change) {
    // TODO(entity): the unit dw_role_id, if any: RemoteSync(msg)
}

// Death and revival

ROUTE(NET_SIS_role_dead) {
    // TODO(player): if the unit dw_role_id is any CPlayerEntity: the scene's SetControllActor(the player role), its
    // OnDead(msg) and, if its currentTarget is itself, SetCurrentTarget(none, 0)
    // TODO(entity): any other unit dw_role_id: PushBevDead(msg)
}

ROUTE(NET_SIS_role_revive) {
    // TODO(player): if dw_role_id is the player unit: OnRevive(msg) unless Refused("E_Combat", msg.dw_error_code)
    // TODO(entity): any other unit dw_role_id, if dw_error_code is 0: PushBevRevive(msg)
}

// Fights between players

ROUTE(NET_SIS_change_pk_state) {
    // TODO(player): only with a scene. dwError 0 and dw_role_id the player unit: Cache().UpdatePlayerRoleAttData(msg),
    // then its OnChangePKState. An error, with GameUI: playerHeadPanel->RefreshPkMode(), ErrorTip("E_PK", msg.dwError)
}

ROUTE(NET_SIS_change_pk_value) {
    // TODO(entity): the unit dw_role_id, if any: RemoteSync(msg)
    if (IsPlayerRole(msg.dw_role_id)) Cache().UpdatePlayerRoleAttData(msg);
}

}  // namespace tyrsk::routes
