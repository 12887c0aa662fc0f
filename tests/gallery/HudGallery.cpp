#include <tuple>

#include "engine/render/Screen.h"
#include "engine/scene/Time.h"
#include "engine/ui/Box.h"
#include "gallery/Gallery.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/death/DeadNotifyView.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SpecialOperationPanel.h"
#include "gameCore/world/player/hud/SpellBar.h"
#include "gameCore/world/player/hud/TargetPoint.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "support/game/HudTest.h"
#include "support/game/SocialTest.h"

namespace tyrsk {
namespace {

using support::HudTest;

GALLERY_WITH(HudTest, Hud) {
    const int32_t wolf = TargetWolf().uid;
    Receive(NET_SIS_add_role_buffer{.dw_role_id = kPlayerId, .Buff = {kPlayerId, Full(kShield), 20, 30, 1}});
    Receive(NET_SIS_add_role_buffer{.dw_role_id = wolf, .Buff = {kPlayerId, Full(kFireball), 5, 6, 3}});
    Cache<RoleRegion>().UpdateAttData(Constants::ERA_HP, 28);
    Cache<SkillRegion>().UpdateRoleSkillCoolDown(kFireball, 9, Time::Real() + 6);
    Bar().HighlightSpellButton(Full(kBreathe), true);
    PlayerController::Current()->spellBar->StartShow(config::SkillTmpl::Find(Full(kBreathe)), false);
    Advance(1);
    TargetPoint::Instance()->Show(kStart + Vec3(-2, 0, 1));
    Press("skill2");
    MoveTo(PointOf("skill2") + Vec2(-30, 20));
    Picture("aim");
    Release();
    Press("skill3");
    MoveTo(PointOf("skill3") + Vec2(-280, 60));
    Picture("cancel");
    Release();
    Click("playerHead/buff1");
    Picture("buff");
    Click("buffDesc");
    Me().SetCurrentTarget(&SpawnRole(8, kStart + Vec3(-2, 0, 0)), false);
    FinishLoading();
    Me().currentTarget()->actorName = "苏小婉";
    Click("targetPortrait");
}

struct Mates : support::SocialTest {
    using SocialTest::kFaces, SocialTest::kNames, SocialTest::kOther, SocialTest::kTeam, SocialTest::Member,
        SocialTest::Name;
};

GALLERY_WITH(HudTest, FullestHud) {
    Cache<RoleRegion>().PlayerRoleAttData()->eClassType = 1;
    Cache<RoleRegion>().PlayerBaseRoleData()->nAppearance = Mates::kFaces[Cache<RoleRegion>().playerRoleSex()];
    Receive(team::NET_SIS_team_leader_set{Mates::kTeam, {kPlayerId}});
    for (int32_t id = Mates::kOther; const char* name : Mates::kNames) {
        Mates::Name(id, name);
        auto mate = Mates::Member(id++);
        mate.nHP = mate.nMaxHP = mate.nMP = mate.nMaxMP = INT32_MAX;
        Receive(mate);
    }
    Receive(quest::NET_SIS_get_role_init_state_complete_quest{{1, 2}});
    Receive(quest::NET_SIS_get_role_init_state_incomplete_quest{{{3, {2}}}});
    Advance(5);
    TargetWolf();
    SpawnMonster(kElder, kStart + Vec3(-1.2f, 0, 0));
    Ui().ShowTeamAcceptNotify(true);
    Ui().ShowQuitControllButton(true);
    Ui().ShowPlainButton(true);
    Ui().ShowOperateButton(1010601);

    const char* const parts[] = {"playerHead", "topLeft/target", "btnFold",       "main/buttons", "SmallMap",
                                 "questPanel", "TeamSidePanel",  "funcList/list", "normal/right", "stick",
                                 "skillBar",   "notices",        "chatStrip"};
    const std::tuple<const char*, int, int> screens[] = {
        {"4x3", 960, 720}, {"21x9", 1680, 720}, {"1366x697", 1366, 697}, {"1920x970", 1920, 970}, {"", 1280, 720}};
    for (const auto& [name, width, height] : screens) {
        Screen::SetResolution(width, height);
        Step(2);
        for (size_t i = 0; i < std::size(parts); ++i) {
            for (size_t j = 0; j < i; ++j) {
                EXPECT_FALSE(Get<Box>(parts[i])->ScreenRect().Overlaps(Get<Box>(parts[j])->ScreenRect()))
                    << parts[i] << " lies on " << parts[j] << " at " << width << "x" << height;
            }
        }
        if (*name) Picture(name);
    }
}

GALLERY_WITH(HudTest, SpecialOperation) {
    Ui().ShowSpecialOperationPanel(true);
    Ui().specialOperationPanel->SetState(0);
    Step();
}

GALLERY_WITH(HudTest, SettingView) {
    OpenView("SettingView");
    Click("丹药");
    Picture("items");
    Click("skillPanel/slot2");
}

GALLERY_WITH(HudTest, DeadNotifyView) {
    CEntity& rival = SpawnRole(8, kStart);
    rival.actorName = "苏小婉";
    Receive(NET_SIS_set_state{kPlayerId, Constants::ES_Dead});
    DeadNotifyView::Open(&rival, false);
    FinishLoading();
    Picture("siege");
    DeadNotifyView::Open(&TargetWolf(), true);
    FinishLoading();
}

GALLERY_WITH(HudTest, DeathView) {
    Cache<RoleRegion>().PlayerBaseRoleData()->nAge = 80 * 360;
    OpenView("DeathView",
             dulm::S2C_RoleDeadRecord{.byDeadType = Constants::EADT_Life, .nBirthNum = 1, .nLevelAge = {0, 5760}});
    Advance(1);
}

GALLERY_WITH(HudTest, BiGuanView) {
    OpenView("BiGuanView",
             dulm::S2C_ShowRoleOfflineInfo{
                 725, {{kPlayerId, 7300, 28800, 1200, 1, false, "林清玄"}, {9, 30000, 28800, 40, 1, true, "林远山"}}});
}

}  // namespace
}  // namespace tyrsk
