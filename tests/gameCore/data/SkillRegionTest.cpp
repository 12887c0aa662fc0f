#include <gmock/gmock.h>

#include "engine/scene/Time.h"
#include "engine/system/Preferences.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "gameProtocal/tyrsk/skill/Skill.h"
#include "support/core/Tables.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;

constexpr int32_t kPlayer = 7, kDisciple = 8;

class SkillRegionTest : public support::AppTest, public Tracked, public SkillRegion::SkillListener {
protected:
    SkillRegionTest() {
        Cache<RoleRegion>().InitRoleAttData(NET_SIS_get_role_init_state_att{.baseRole = {.dwId = kPlayer}});
        Cache<SkillRegion>().AddSkillListener(this);
    }

    void OnSkillListUpdated(int32_t roleId) override { updatedLists.push_back(roleId); }

    void Init(int32_t owner, std::initializer_list<int32_t> ids, int32_t coolDownMs = 0) {
        NET_SIS_get_role_init_state_skill list;
        for (const int32_t id : ids) list.Skill.push_back({.dwID = id, .nCoolDown = coolDownMs, .dwHeroId = owner});
        Cache<SkillRegion>().InitRoleSkillList(list);
    }
    std::vector<int32_t> Sequence() const {
        std::vector<int32_t> ids;
        for (const config::SkillTmpl* tmpl : Cache<SkillRegion>().PlayerRoleSkillSequence()) ids.push_back(tmpl->id);
        return ids;
    }

    std::vector<int32_t> updatedLists;
};

TEST_F(SkillRegionTest, KeepsOneEntryForEachSkillOfARole) {
    Init(kPlayer, {9000101, 9000105, 9000201});
    EXPECT_THAT(updatedLists, ElementsAre(kPlayer));
    EXPECT_EQ(Cache<SkillRegion>().GetRoleSkillList()->size(), 2u);
    EXPECT_EQ(Cache<SkillRegion>().GetRoleSkill(90001), Cache<SkillRegion>().GetRoleSkill(9000199));
    EXPECT_FALSE(Cache<SkillRegion>().UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kDisciple, 9000301, 5}));

    Cache<SkillRegion>().UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kPlayer, 9000301, 5});
    const auto entry = Cache<SkillRegion>().GetRoleSkill(90003);
    EXPECT_EQ(entry->skillState, tagSkillMsgInfoExtend::kComprehending);
    Cache<SkillRegion>().UpdateRoleSkill(NET_SIS_update_skill{{.dwID = 9000302, .dwHeroId = kPlayer}});
    EXPECT_EQ(entry->skillState, tagSkillMsgInfoExtend::kHeld);
    EXPECT_EQ(entry->skillLevel, 2);

    PlayerSetting::Instance().SetSkillConfig(0, 90003);
    EXPECT_TRUE(Cache<SkillRegion>().UpdateRoleSkill(NET_SIS_remove_skill{9000302, kPlayer}));
    EXPECT_FALSE(Cache<SkillRegion>().UpdateRoleSkill(NET_SIS_remove_skill{9000302, kPlayer}));
    EXPECT_EQ(PlayerSetting::Instance().GetSkillConfig()[0], 0);

    Cache<RoleRegion>().UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Cache<SkillRegion>().UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kDisciple, 9000301, 5});
    EXPECT_TRUE(Cache<SkillRegion>().GetRoleSkill(9000301, kDisciple)) << "its first";
}

TEST_F(SkillRegionTest, TheControlledRoleFightsWithItsOwnSkills) {
    support::AddRecords<config::SkillTmpl>(R"({"id": 9000101}, {"id": 9000201, "skillPriority": 5},
        {"id": 9000301, "skillReleaseState": 1}, {"id": 9000401})");
    Init(kPlayer, {9000101, 9000201, 9000301});
    Cache<SkillRegion>().InitRoleSkillList(kPlayer, 9000401, 0);
    EXPECT_EQ(Cache<SkillRegion>().PlayerRoleSkillList().size(), 3u);
    EXPECT_THAT(Sequence(), ElementsAre(9000201, 9000101));

    Cache<RoleRegion>().UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Init(kDisciple, {9000401});
    Cache<RoleRegion>().SetControllRoleData(kDisciple);
    EXPECT_THAT(Sequence(), ElementsAre(9000401));
}

TEST_F(SkillRegionTest, CountsACooldownFromTheRemainingTime) {
    Init(kPlayer, {9000101}, 4000);
    EXPECT_EQ(Cache<SkillRegion>().GetSkillCD(90001), Vec2(0.25f, Time::Real() + 4));
    Advance(2);
    EXPECT_NEAR(Cache<SkillRegion>().GetRoleSkillCoolDown(90001).x, 0.5f, 0.01f);
    EXPECT_NEAR(Cache<SkillRegion>().GetSkillCD(90001).x, 0.5f, 0.01f);
    Advance(3);
    EXPECT_EQ(Cache<SkillRegion>().GetRoleSkillCoolDown(90001).x, 0);
}

TEST_F(SkillRegionTest, KeepsACooldownForEachRole) {
    Cache<RoleRegion>().UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Init(kPlayer, {9000101}, 4000);
    Init(kDisciple, {9000101}, 0);
    EXPECT_GT(Cache<SkillRegion>().TryGetRoleSkillCoolDownEndTime(90001), Time::Real());

    Cache<RoleRegion>().SetControllRoleData(kDisciple);
    EXPECT_EQ(Cache<SkillRegion>().GetRoleSkillCoolDown(90001).x, 0);
    Cache<SkillRegion>().UpdateRoleSkillCoolDown(90001, 9, Time::Real() + 9);
    Cache<RoleRegion>().SetControllRoleData(kPlayer);
    EXPECT_EQ(Cache<SkillRegion>().TryGetRoleSkillCoolDownEndTime(90001), Time::Real() + 4);
}

TEST_F(SkillRegionTest, KeepsTheAutoFightChoiceForEachRole) {
    GAMECFG::Instance().autoFightSkills = "3-x--1";
    EXPECT_THAT(Cache<SkillRegion>().GetOpenAutoFightSkills(), ElementsAre(1, 3));
    Cache<SkillRegion>().UpdateOpenAutoFightSkills({4, 5});
    EXPECT_EQ(Preferences::GetString("openAutoFightSkills-7"), "4-5");

    Cache<SkillRegion>().ClearSkillData();
    EXPECT_THAT(Cache<SkillRegion>().GetOpenAutoFightSkills(), ElementsAre(4, 5));
    Cache<SkillRegion>().ClearSkillData();
    Cache<SkillRegion>().UpdateOpenAutoFightSkills({});
    Cache<SkillRegion>().ClearSkillData();
    EXPECT_THAT(Cache<SkillRegion>().GetOpenAutoFightSkills(), ElementsAre());
    Cache().ClearData();
    EXPECT_THAT(Cache<SkillRegion>().GetOpenAutoFightSkills(), ElementsAre(1, 3));
}

}  // namespace
}  // namespace tyrsk
