/*
 * Applies incoming messages about roles to the cached regions, and passes some of them on to units
 * in the scene, views, tips and the platform SDK. Scene lookups can return null, so the records
 * are updated independently of whether the role has a unit. Order matters where a message is shown
 * as a difference: the old value has to be read from the record or the unit before the message
 * overwrites it. Where a handler tests an error code, it does so before it changes a region.
 */
#include "gameConfigs/constants/RoleCodes.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/character/death/BiGuanView.h"
#include "gameCore/character/death/DeathView.h"
#include "gameCore/character/inspect/OtherRoleView.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/BreakThroughRegion.h"
#include "gameCore/data/regions/DayCounterRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RolePointRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/data/regions/TitleRegion.h"
#include "gameCore/login/sdk/SDKImpl.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/UnitLookUp.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/numbers/BattleNumManager.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/AttributePoints.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/dulm/Breakthrough.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"
#include "gameProtocal/tyrsk/item/Item.h"
#include "gameProtocal/tyrsk/team/Membership.h"
#include "gameProtocal/tyrsk/title/Title.h"

namespace tyrsk::routes {
namespace {

/// Whether to show this gain of experience: only for the player's role and its cultivation, not for fights and quests.
bool IsShownGain(const NET_SIS_change_role_exp& msg) {
    const auto role = Cache<RoleRegion>().PlayerBaseRoleData();
    if (!role || role->dwId != msg.dwHeroId) return false;
    // Gains of type ECT_TimeExp count only while the ES_Cultivation bit is set in the role's
    // state. The two types below are shown in any state.
    if (msg.nSpecial == Constants::ECT_TimeExp) return (role->dwState & Constants::ES_Cultivation) != 0;
    return msg.nSpecial == Constants::ECT_Practice || msg.nSpecial == Constants::ECT_LingMaiExp;
}

// A gain of 99999 floats over the unit, while 100000 is written as a text record, which needs no
// unit. A smaller gain is not shown at all when the unit or the number manager is missing.
void ShowExpGain(const CEntity* unit, int32_t gain) {
    constexpr int32_t kTooLongToFloat = 100'000;
    if (gain >= kTooLongToFloat) return ShowRecord(Format("获得<sprite=6><color=#00F000>{0}", gain), false);
    BattleNumManager* const numbers = BattleNumManager::Instance();
    if (unit && numbers) numbers->ShowExpNumber(gain, unit->GetScreenPosition(CEntity::expPositionOffset));
}

/// Does not notify the team's listeners, because the next messages contain the role's new attributes and notify them.
void UpdateTeammateLevel(const NET_SIS_change_role_level& msg) {
    // A negative index means that the role is not in the team.
    if (Cache<TeamRegion>().FindTeamMemberIndex(msg.dw_role_id) < 0) return;
    // The details are looked up separately, so a team member without a detail record is skipped. A
    // record that is found is changed in place.
    if (const auto* member = Cache<TeamRegion>().TeamMembersDetail.Find(msg.dw_role_id)) (*member)->nLevel = msg.nLevel;
}

/// Compares the new value with the role's record, so call this before the record is updated. Shows HP only while the
/// role rests.
void ShowRecovery(const CPlayerEntity& player, const NET_SIS_single_role_att_change& msg) {
    const auto role = Cache<RoleRegion>().GetRoleData(msg.dw_role_id);
    BattleNumManager* const numbers = BattleNumManager::Instance();
    if (!role || !numbers) return;
    // An HP change outside rest fails this test and the MP test below, so it ends here like any
    // other attribute.
    const bool isHp = msg.eType == Constants::ERA_HP && (role->dwState & Constants::ES_Rest);
    if (!isHp && msg.eType != Constants::ERA_MP) return;

    // The message carries the new total, not the change, so the number shown is the difference: 80
    // in the record and 95 in the message give 15. A fall or an equal value shows nothing.
    const int32_t before = Cache<RoleRegion>().GetAttValue(msg.eType, msg.dw_role_id);
    if (before >= msg.nValue) return;
    const Vec2 point = player.GetScreenPosition(CEntity::expPositionOffset);
    if (isHp) {
        numbers->ShowHPNumber(msg.nValue - before, point);
    } else {
        numbers->ShowMPNumber(msg.nValue - before, point);
    }
}

}  // namespace

// Records and attributes

ROUTE(NET_SIS_get_role_init_state_att) {
    // Stored first, so that TryAddPlayerActor runs with the role's attributes already in the
    // cache.
    Cache<RoleRegion>().InitRoleAttData(msg);
    if (GameScene* scene = GameScene::Current()) scene->TryAddPlayerActor();
}

ROUTE(S2C_UpdateBaseRoleSync) {
    // The record is updated before the unit, so the body is scaled when the new data is already
    // stored.
    Cache<RoleRegion>().UpdateRoleBaseDataSync(msg.data);
    if (CPlayerEntity* own = OwnUnit(msg.data.dwId)) own->SetBodyScale();
}
ROUTE(NET_SIS_get_world_level) {
    Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
}
ROUTE(NET_SIS_Team_Equip_Info) {
    Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
}
ROUTE(NET_SIS_other_att_change) {
    Cache<RoleRegion>().UpdateRoleBaseData(msg.dwRoleId, msg.nType, msg.nValue);
}
ROUTE(NET_S2C_set_special_state) {
    Cache<RoleRegion>().UpdateRoleSpecialState(msg.dwRoleId, msg.dwState);
}

ROUTE(NET_SIS_change_role_exp) {
    // Decided before the region takes the message, so the test uses the role's state as it was
    // when the gain arrived.
    const bool shown = IsShownGain(msg);
    Cache<RoleRegion>().UpdateRoleExpData(msg);
    const auto gain = static_cast<int32_t>(msg.nChange);
    // A change of zero or less has been stored above, but is not shown.
    if (!shown || gain < 1) return;
    // Outside a scene nothing is shown, not even the text record that would need no unit.
    if (GameScene::Current()) ShowExpGain(GameScene::FindUnit(msg.dwHeroId), gain);
}

// The role's record, the team and the SDK get the level even when the role has no unit in the
// scene. Only the steps after the null check need one.
ROUTE(NET_SIS_change_role_level) {
    Cache<RoleRegion>().UpdateRoleLevelData(msg);
    UpdateTeammateLevel(msg);
    if (IsPlayerRole(msg.dw_role_id)) SDKImpl::Instance().ReportRoleLevelUp(msg.nLevel);
    CEntity* const unit = GameScene::FindUnit(msg.dw_role_id);
    if (!unit) return;
    // Compared before RemoteSync, which hands the new level to the unit. A unit at level 12 that
    // receives 11 or 12 is synchronised, but OnLevelUp is not called; with 13 it is, provided that
    // ControlledUnit finds the role.
    const bool rises = msg.nLevel > unit->level;  // a failed breakthrough can cost levels
    unit->RemoteSync(msg);
    if (CPlayerEntity* player = ControlledUnit(msg.dw_role_id); player && rises) player->OnLevelUp(msg);
}

ROUTE(NET_SIS_single_role_att_change) {
    // If this came after the update below, the old and new values would be equal and no recovery
    // would ever be shown.
    if (const CPlayerEntity* player = ControlledUnit(msg.dw_role_id)) ShowRecovery(*player, msg);
    Cache<RoleRegion>().UpdateRoleAttData(msg);
    if (CPlayerEntity* own = OwnUnit(msg.dw_role_id)) own->SetPlayerRemoteAttribute(msg.eType, msg.nValue);
}

// All changes go into the record in one call, and then to the unit one at a time. Unlike the
// single change above, this message shows no recovery numbers.
ROUTE(NET_SIS_mutiple_role_att_change) {
    Cache<RoleRegion>().UpdateRoleAttData(msg);
    if (CPlayerEntity* own = OwnUnit(msg.dw_role_id)) {
        for (const auto& change : msg.value) own->SetPlayerRemoteAttribute(change.eType, change.nValue);
    }
}

// Attribute points. `dwHeroId` is a pet's id, or 0 for the player's role.

ROUTE(NET_S2C_sync_role_att_point) {
    if (msg.dwHeroId != 0) {
        Cache<PetRegion>().UpdatePetInfo(msg);
    } else {
        Cache<RolePointRegion>().UpdatePlayerRolePointData(msg);
    }
}

ROUTE(NET_S2C_set_auto_add_att_point) {
    if (RefusedAboveZero("E_Error", msg.dw_error_code)) return;
    // A nonzero code that gets past the check above still updates the region, but without the
    // message box that confirms the setting.
    const bool confirmed = msg.dw_error_code == 0;
    if (msg.dwHeroId != 0) {
        if (confirmed) MessageBox::Show("当前召唤兽自动加点已成功设置!");
        Cache<PetRegion>().UpdatePetInfo(msg);
    } else {
        if (confirmed) MessageBox::Show("当前角色自动加点已成功设置!");
        Cache<RolePointRegion>().UpdatePlayerRolePointData(msg);
    }
}

ROUTE(NET_S2C_clear_att_point) {
    // This message only leads to a tip. The points themselves are not changed here.
    if (Refused("E_Error", msg.dw_error_code)) return;
    Tip::Show(msg.dwHeroId != 0 ? "召唤兽属性点已重置!" : "角色属性点已重置!");
}

// Talents, roots and professions

ROUTE(dulm::S2C_RemoveTalent) {
    Cache<RoleRegion>().RemoveTalent(msg.dwRoleId, msg.nTalentId);
}
ROUTE(dulm::S2C_UpdateTalentSync) {
    Cache<RoleRegion>().AddTalent(msg.dwRoleId, msg.data);
}
ROUTE(dulm::S2C_ChangeRoot) {
    Cache<RoleRegion>().ChangeRoot(msg.dwRoleId, msg);
}
ROUTE(dulm::S2C_UpdateProfessionData) {
    Cache<RoleRegion>().ChangeProfession(msg.dwRoleId, msg);
}

ROUTE(dulm::S2C_BuyTalent) {
    if (!RefusedAboveZero("E_Error", msg.nError)) TipKey("GameAddTalentTip");
}

// Breakthrough, death and seclusion

ROUTE(dulm::S2C_InitBreakLevelInfo) {
    Cache<BreakThroughRegion>().AddOrUpdateRoleBreakThrough(msg);
}

ROUTE(dulm::S2C_StartBreakLevel) {
    BreakThroughUtil::Instance().NetDataHandler(msg);
}

ROUTE(dulm::S2C_StartBreakLevelProb) {
    BreakThroughUtil::Instance().HandlerProb(msg);
}

ROUTE(dulm::S2C_SelectBreakLevelPlan) {
    BreakThroughUtil::Instance().HandlerSelectBreakPlanResult(msg);
}

ROUTE(dulm::S2C_RoleDeadRecord) {
    // The region gets a shared copy of its own, so the record stays available after this handler
    // has returned.
    Cache<RoleRegion>().sDeadRecord = std::make_shared<dulm::S2C_RoleDeadRecord>(msg);
    DeathView::Show(msg);
}

ROUTE(dulm::S2C_ShowRoleOfflineInfo) {
    BiGuanView::Show(msg);
}

// Titles

ROUTE_PASSING_ON(title::NET_SIS_get_role_titles) {
    Cache<TitleRegion>().InitPlayerRoleTitleList(msg);
}
ROUTE_PASSING_ON(title::NET_SIS_net_titles) {
    Cache<TitleRegion>().UpdateRoleTitle(msg);
}
ROUTE_PASSING_ON(title::NET_SIS_delete_title) {
    Cache<TitleRegion>().UpdateRoleTitle(msg);
}

ROUTE(NET_SIS_role_title_change_broad) {
    // The unit of any role in the scene gets its new title, but the title region is updated only
    // for the player's role.
    if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->RemoteSync(msg);
    if (IsPlayerRole(msg.dw_role_id)) Cache<TitleRegion>().UpdateRoleTitle(msg);
}

// Daily counters

ROUTE_PASSING_ON(NET_SIS_role_day_clear_two) {
    Cache<DayCounterRegion>().OnInitDayClearData(msg);
}
ROUTE_PASSING_ON(NET_SIS_role_day_clear_two_data) {
    Cache<DayCounterRegion>().OnUpdateDayClearData(msg);
}
ROUTE_PASSING_ON(NET_S2C_all_role_day_clear_three_data) {
    Cache<DayCounterRegion>().OnInitDayClearThreeData(msg);
}
ROUTE_PASSING_ON(NET_S2C_role_day_clear_three_data) {
    Cache<DayCounterRegion>().OnUpdateDayClearThreeData(msg);
}

// Another player's role

ROUTE(NET_SIS_get_remote_role_equip_info) {
    OtherRoleView::Show(msg);
}
ROUTE(item::NET_SIS_get_remote_role_equip_info_offline) {
    // Only the error code of this message is used here. No view is opened.
    ErrorTip("E_Equip", msg.dwError);
}

}  // namespace tyrsk::routes
