#include <gmock/gmock.h>

#include "engine/scene/Time.h"
#include "engine/system/Preferences.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/DataCache.h"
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

class SkillRegionTest : public support::AppTest, public Tracked, public DataCache::SkillListener {
protected:
    SkillRegionTest() {
        Cache().InitRoleAttData(NET_SIS_get_role_init_state_att{.baseRole = {.dwId = kPlayer}});
        Cache().AddSkillListener(this);
    }

    void OnSkillListUpdated(int32_t roleId) override { updatedLists.push_back(roleId); }

    void Init(int32_t owner, std::initializer_list<int32_t> ids, int32_t coolDownMs = 0) {
        NET_SIS_get_role_init_state_skill list;
        for (const int32_t id : ids) list.Skill.push_back({.dwID = id, .nCoolDown = coolDownMs, .dwHeroId = owner});
        Cache().InitRoleSkillList(list);
    }
    std::vector<int32_t> Sequence() const {
        std::vector<int32_t> ids;
        for (const config::SkillTmpl* tmpl : Cache().PlayerRoleSkillSequence()) ids.push_back(tmpl->id);
        return ids;
    }

    std::vector<int32_t> updatedLists;
};

TEST_F(SkillRegionTest, KeepsOneEntryForEachSkillOfARole) {
    Init(kPlayer, {9000101, 9000105, 9000201});
    EXPECT_THAT(updatedLists, ElementsAre(kPlayer));
    EXPECT_EQ(Cache().GetRoleSkillList()->size(), 2u);
    EXPECT_EQ(Cache().GetRoleSkill(90001), Cache().GetRoleSkill(9000199));
    EXPECT_FALSE(Cache().UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kDisciple, 9000301, 5}));

    Cache().UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kPlayer, 9000301, 5});
    const auto entry = Cache().GetRoleSkill(90003);
    EXPECT_EQ(entry->skillState, tagSkillMsgInfoExtend::kComprehending);
    Cache().UpdateRoleSkill(NET_SIS_update_skill{{.dwID = 9000302, .dwHeroId = kPlayer}});
    EXPECT_EQ(entry->skillState, tagSkillMsgInfoExtend::kHeld);
    EXPECT_EQ(entry->skillLevel, 2);

    PlayerSetting::Instance().SetSkillConfig(0, 90003);
    EXPECT_TRUE(Cache().UpdateRoleSkill(NET_SIS_remove_skill{9000302, kPlayer}));
    EXPECT_FALSE(Cache().UpdateRoleSkill(NET_SIS_remove_skill{9000302, kPlayer}));
    EXPECT_EQ(PlayerSetting::Instance().GetSkillConfig()[0], 0);

    Cache().UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Cache().UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kDisciple, 9000301, 5});
    EXPECT_TRUE(Cache().GetRoleSkill(9000301, kDisciple)) << "its first";
}

TEST_F(SkillRegionTest, FightsWithTheHeldSkillsOfTheControlledRole) {
    support::AddRecords<config::SkillTmpl>(R"({"id": 9000101}, {"id": 9000201, "skillPriority": 5},
        {"id": 9000301, "skillReleaseState": 1}, {"id": 9000401})");
    Init(kPlayer, {9000101, 9000201, 9000301});
    Cache().InitRoleSkillList(kPlayer, 9000401, 0);
    EXPECT_EQ(Cache().PlayerRoleSkillList().size(), 3u);
    EXPECT_THAT(Sequence(), ElementsAre(9000201, 9000101));

    Cache().UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Init(kDisciple, {9000401});
    Cache().SetControllRoleData(kDisciple);
    EXPECT_THAT(Sequence(), ElementsAre(9000401));
}

TEST_F(SkillRegionTest, RescalesACooldownToTheTimeLeft) {
    Init(kPlayer, {9000101}, 4000);
    EXPECT_EQ(Cache().GetSkillCD(90001), Vec2(0.25f, Time::Real() + 4));
    Advance(2);
    EXPECT_NEAR(Cache().GetRoleSkillCoolDown(90001).x, 0.5f, 0.01f);
    EXPECT_NEAR(Cache().GetSkillCD(90001).x, 0.5f, 0.01f);
    Advance(3);
    EXPECT_EQ(Cache().GetRoleSkillCoolDown(90001).x, 0);
}

TEST_F(SkillRegionTest, KeepsACooldownForEachRole) {
    Cache().UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Init(kPlayer, {9000101}, 4000);
    Init(kDisciple, {9000101}, 0);
    EXPECT_GT(Cache().TryGetRoleSkillCoolDownEndTime(90001), Time::Real());

    Cache().SetControllRoleData(kDisciple);
    EXPECT_EQ(Cache().GetRoleSkillCoolDown(90001).x, 0);
    Cache().UpdateRoleSkillCoolDown(90001, 9, Time::Real() + 9);
    Cache().SetControllRoleData(kPlayer);
    EXPECT_EQ(Cache().TryGetRoleSkillCoolDownEndTime(90001), Time::Real() + 4);
}

TEST_F(SkillRegionTest, KeepsTheAutoFightChoiceForEachRole) {
    GAMECFG::Instance().autoFightSkills = "3-x--1";
    EXPECT_THAT(Cache().GetOpenAutoFightSkills(), ElementsAre(1, 3));
    Cache().UpdateOpenAutoFightSkills({4, 5});
    EXPECT_EQ(Preferences::GetString("openAutoFightSkills-7"), "4-5");

    Cache().ClearSkillData();
    EXPECT_THAT(Cache().GetOpenAutoFightSkills(), ElementsAre(4, 5));
    Cache().ClearSkillData();
    Cache().UpdateOpenAutoFightSkills({});
    Cache().ClearSkillData();
    EXPECT_THAT(Cache().GetOpenAutoFightSkills(), ElementsAre());
    Cache().ClearData();
    EXPECT_THAT(Cache().GetOpenAutoFightSkills(), ElementsAre(1, 3));
}

}  // namespace
}  // namespace tyrsk
