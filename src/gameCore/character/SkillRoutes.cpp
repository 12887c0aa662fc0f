/*
 * Applies incoming messages about skills and the family's library to two cached regions, and
 * announces some changes in a tip or a chat line. Where a handler tests an error code, it does so
 * first, so a refused message leaves the regions unchanged.
 */
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Time.h"
#include "gameBase/HotFix.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/LibraryRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/settings/SettingView.h"
#include "gameCore/social/chat/ChatSimpleView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk::routes {

ROUTE(NET_SIS_get_role_init_state_skill) {
    Cache<SkillRegion>().InitRoleSkillList(msg);
    // SkillRegion notified the skill bar at the first skill, before the list was complete. So refresh the bar again.
    if (SkillPanel* bar = SkillPanel::Current()) bar->RefreshPlan();
    if (auto* view = GameUI::Opened<SettingView>()) view->OnOpend();  // the window lists the skills
}
ROUTE(NET_SIS_add_skill) {
    Cache<SkillRegion>().UpdateRoleSkill(msg.Skill);
}
ROUTE(NET_SIS_remove_skill) {
    Cache<SkillRegion>().UpdateRoleSkill(msg);
}
ROUTE(NET_SIS_update_skill) {
    Cache<SkillRegion>().UpdateRoleSkill(msg);
}
ROUTE(skill::S2C_SkillChangeState) {
    if (!RefusedAboveZero("E_Skill", msg.nError)) Cache<SkillRegion>().UpdateRoleSkillState(msg);
}
// Serves only to report a refusal. A success changes nothing here.
ROUTE(NET_SIS_learn_skill) {
    Refused("E_LearnSkill", msg.dw_error_code);
}

// The tip needs both a table row for the skill and the player's own role. The region and the
// HotFix hook get the message in any case.
ROUTE(skill::S2C_UpdateSkillLearn) {
    const auto* tmpl = config::SkillTmpl::Find(msg.dwSkillId);
    if (tmpl && IsPlayerRole(msg.dwRoleId)) Tip::Show("正在领悟《" + tmpl->skillName + "》");
    Cache<SkillRegion>().UpdateRoleSkill(msg);
    HotFix::Call("OnUpdateSkill", msg);
}

ROUTE(NET_S2C_skill_auto_use) {
    // The order matters: a refused message never reaches the region. When the region's update
    // returns false, no chat line is posted either.
    if (Refused("E_Skill", msg.dwError) || !Cache<SkillRegion>().UpdateRoleSkill(msg)) return;
    if (const auto* tmpl = config::SkillTmpl::Find(msg.dwSkillId))
        ChatSimpleView::Post(Format("[{0}]{1}", tmpl->skillName, msg.bAutoUse ? "已开启" : "已关闭"),
                             Constants::ESCC_System);
}

// The message counts in milliseconds, so 1500 becomes 1.5 seconds. The region gets both the length
// and the moment on the real clock at which the time is over.
ROUTE(NET_SIS_update_skill_cool_down) {
    const float seconds = static_cast<float>(msg.nCoolDown) * 0.001f;
    Cache<SkillRegion>().UpdateRoleSkillCoolDown(msg.dwSkillID, seconds, Time::Real() + seconds);
}

// The family's library

ROUTE(skill::S2C_InitSkillStore) {
    Cache<LibraryRegion>().InitLibrary(msg);
}

ROUTE(skill::S2C_ActivateSkillStore) {
    if (!RefusedAboveZero("E_LearnSkill", msg.nError)) Cache<LibraryRegion>().LibraryUpdate(msg);
}

}  // namespace tyrsk::routes
