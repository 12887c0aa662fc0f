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
        cache.InitRoleAttData(NET_SIS_get_role_init_state_att{.baseRole = {.dwId = kPlayer}});
        cache.AddSkillListener(this);
    }

    void OnSkillListUpdated(int32_t roleId) override { updatedLists.push_back(roleId); }

    void Init(int32_t owner, std::initializer_list<int32_t> ids, int32_t coolDownMs = 0) {
        NET_SIS_get_role_init_state_skill list;
        for (const int32_t id : ids) list.Skill.push_back({.dwID = id, .nCoolDown = coolDownMs, .dwHeroId = owner});
        cache.InitRoleSkillList(list);
    }
    std::vector<int32_t> Sequence() const {
        std::vector<int32_t> ids;
        for (const config::SkillTmpl* tmpl : cache.PlayerRoleSkillSequence()) ids.push_back(tmpl->id);
        return ids;
    }

    std::vector<int32_t> updatedLists;
};

TEST_F(SkillRegionTest, KeepsOneEntryForEachSkillOfARole) {
    Init(kPlayer, {9000101, 9000105, 9000201});
    EXPECT_THAT(updatedLists, ElementsAre(kPlayer));
    EXPECT_EQ(cache.GetRoleSkillList()->size(), 2u);
    EXPECT_EQ(cache.GetRoleSkill(90001), cache.GetRoleSkill(9000199));
    EXPECT_FALSE(cache.UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kDisciple, 9000301, 5}));

    cache.UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kPlayer, 9000301, 5});
    const auto entry = cache.GetRoleSkill(90003);
    EXPECT_EQ(entry->skillState, tagSkillMsgInfoExtend::kComprehending);
    cache.UpdateRoleSkill(NET_SIS_update_skill{{.dwID = 9000302, .dwHeroId = kPlayer}});
    EXPECT_EQ(entry->skillState, tagSkillMsgInfoExtend::kHeld);
    EXPECT_EQ(entry->skillLevel, 2);

    PlayerSetting::Instance().SetSkillConfig(0, 90003);
    EXPECT_TRUE(cache.UpdateRoleSkill(NET_SIS_remove_skill{9000302, kPlayer}));
    EXPECT_FALSE(cache.UpdateRoleSkill(NET_SIS_remove_skill{9000302, kPlayer}));
    EXPECT_EQ(PlayerSetting::Instance().GetSkillConfig()[0], 0);

    cache.UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    cache.UpdateRoleSkill(skill::S2C_UpdateSkillLearn{kDisciple, 9000301, 5});
    EXPECT_TRUE(cache.GetRoleSkill(9000301, kDisciple)) << "its first";
}

TEST_F(SkillRegionTest, FightsWithTheHeldSkillsOfTheControlledRole) {
    support::AddRecords<config::SkillTmpl>(R"({"id": 9000101}, {"id": 9000201, "skillPriority": 5},
        {"id": 9000301, "skillReleaseState": 1}, {"id": 9000401})");
    Init(kPlayer, {9000101, 9000201, 9000301});
    cache.InitRoleSkillList(kPlayer, 9000401, 0);
    EXPECT_EQ(cache.PlayerRoleSkillList().size(), 3u);
    EXPECT_THAT(Sequence(), ElementsAre(9000201, 9000101));

    cache.UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Init(kDisciple, {9000401});
    cache.SetControllRoleData(kDisciple);
    EXPECT_THAT(Sequence(), ElementsAre(9000401));
}

TEST_F(SkillRegionTest, RescalesACooldownToTheTimeLeft) {
    Init(kPlayer, {9000101}, 4000);
    EXPECT_EQ(cache.GetSkillCD(90001), Vec2(0.25f, Time::Real() + 4));
    Advance(2);
    EXPECT_NEAR(cache.GetRoleSkillCoolDown(90001).x, 0.5f, 0.01f);
    EXPECT_NEAR(cache.GetSkillCD(90001).x, 0.5f, 0.01f);
    Advance(3);
    EXPECT_EQ(cache.GetRoleSkillCoolDown(90001).x, 0);
}

TEST_F(SkillRegionTest, KeepsACooldownForEachRole) {
    cache.UpdateRoleBaseData(BaseRoleSync{.dwId = kDisciple});
    Init(kPlayer, {9000101}, 4000);
    Init(kDisciple, {9000101}, 0);
    EXPECT_GT(cache.TryGetRoleSkillCoolDownEndTime(90001), Time::Real());

    cache.SetControllRoleData(kDisciple);
    EXPECT_EQ(cache.GetRoleSkillCoolDown(90001).x, 0);
    cache.UpdateRoleSkillCoolDown(90001, 9, Time::Real() + 9);
    cache.SetControllRoleData(kPlayer);
    EXPECT_EQ(cache.TryGetRoleSkillCoolDownEndTime(90001), Time::Real() + 4);
}

TEST_F(SkillRegionTest, KeepsTheAutoFightChoiceForEachRole) {
    GAMECFG::Instance().autoFightSkills = "3-x--1";
    EXPECT_THAT(cache.GetOpenAutoFightSkills(), ElementsAre(1, 3));
    cache.UpdateOpenAutoFightSkills({4, 5});
    EXPECT_EQ(Preferences::GetString("openAutoFightSkills-7"), "4-5");

    cache.ClearSkillData();
    EXPECT_THAT(cache.GetOpenAutoFightSkills(), ElementsAre(4, 5));
    cache.ClearSkillData();
    cache.UpdateOpenAutoFightSkills({});
    cache.ClearSkillData();
    EXPECT_THAT(cache.GetOpenAutoFightSkills(), ElementsAre());
    cache.ClearData();
    EXPECT_THAT(cache.GetOpenAutoFightSkills(), ElementsAre(1, 3));
}

}  // namespace
}  // namespace tyrsk
