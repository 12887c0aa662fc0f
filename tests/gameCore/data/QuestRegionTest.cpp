#include <gmock/gmock.h>

#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "support/core/Tables.h"

namespace tyrsk {
namespace {

using config::QuestTmpl;
using testing::ElementsAre;
using namespace Constants;

class QuestRegionTest : public testing::Test {
protected:
    QuestRegionTest() {
        Cache<RoleRegion>().InitRoleAttData(NET_SIS_get_role_init_state_att{.baseRole = {.dwId = 7, .nLevel = 10}});
        Cache<QuestRegion>().TryRequestPlayerQuestList();
    }

    void Accept(int16_t id) { Cache<QuestRegion>().UpdateQuestData(quest::NET_SIS_accept_quest{id}); }
    void Kill(int16_t id, int16_t target, int16_t kills) {
        Cache<QuestRegion>().UpdateQuestData(quest::NET_SIS_quest_update_kill_creature{id, target, kills});
    }
    std::vector<int32_t> Panel() const {
        std::vector<const QuestTmpl*> quests;
        Cache<QuestRegion>().GetShowListQuests(quests);
        std::vector<int32_t> ids;
        for (const QuestTmpl* tmpl : quests) ids.push_back(tmpl->id);
        return ids;
    }
    std::vector<int32_t> OfNpc(int32_t npc) const {
        std::vector<int32_t> ids;
        Cache<QuestRegion>().GetNpcQuests(npc, ids);
        return ids;
    }
};

TEST_F(QuestRegionTest, TheStateDependsOnTheLevelAndThePreviousQuest) {
    Cache<QuestRegion>().InitPlayerQuestCompleteList({{1}});
    const std::pair<QuestTmpl, uint8_t> cases[] = {
        {{.id = 1}, kQuestState_completed},
        {{.id = 2, .questType = 99, .questLv = 50}, kQuestState_progressing},
        {{.id = 2, .questLv = 10, .frontTask = 1, .maxAcceptLv = 10}, kQuestState_canAccept},
        {{.id = 2, .maxAcceptLv = 9}, kQuestState_accept_player_level_too_high},
        {{.id = 2, .questLv = 15}, kQuestState_accept_level_close},
        {{.id = 2, .questLv = 16}, kQuestState_accept_level_too_high},
        {{.id = 2, .questLv = 13, .frontTask = 3}, kQuestState_accept_level_too_high},
        {{.id = 2, .frontTask = 3}, kQuestState_accept_premise_quest},
    };
    for (const auto& row : cases)
        EXPECT_EQ(Cache<QuestRegion>().GetQuestState(row.first), row.second) << "row " << &row - cases;

    EXPECT_TRUE(QuestRegion::IsCanFinishQuest({}, {}));
    EXPECT_TRUE(QuestRegion::IsCanFinishQuest({.needItem = 1}, {}));
    EXPECT_FALSE(QuestRegion::IsCanFinishQuest({.monsterNumber = {0}, .needItem = 1}, {}));
    EXPECT_FALSE(QuestRegion::IsCanFinishQuest({.monsterNumber = {0, 0, 0, 0, 0, 0, 1}}, {}));
}

TEST_F(QuestRegionTest, FollowsAQuestFromOfferToCompletion) {
    StringConfig::LoadFromFile("E_QuestC_9:open\nE_QuestC_10:done");
    support::AddRecords<QuestTmpl>(R"({"id": 1, "questTitle": "T", "receiveNpcId": 5, "CompleteNpcId": 6,
        "monsterId": [70, 71], "monsterNumber": [2, 3], "questDuringDes": "{0}/2 {1}/3", "plotCompleteDes": "return"})");
    const QuestTmpl& tmpl = *QuestTmpl::Find(1);
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\nopen");
    EXPECT_THAT(OfNpc(5), ElementsAre(1));

    Accept(1);
    Kill(1, 0, 2);
    Kill(1, 1, 1);
    for (const int16_t noCounter : {-1, 6}) Kill(1, noCounter, 9);
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\n2/2 1/3");
    EXPECT_THAT(OfNpc(5), ElementsAre());
    EXPECT_THAT(OfNpc(6), ElementsAre(1));
    std::set<int32_t> monsters;
    std::array remaining{9, 9, 9};
    EXPECT_TRUE(Cache<QuestRegion>().TryGetQuestNeedKillMonsters(tmpl, monsters));
    EXPECT_TRUE(Cache<QuestRegion>().TryGetQuestNeedKillMonsterNum(tmpl, remaining));
    EXPECT_THAT(monsters, ElementsAre(71));
    EXPECT_THAT(remaining, ElementsAre(0, 2, 0));

    Kill(1, 1, 3);
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\nreturn");
    Cache<QuestRegion>().UpdateQuestData(quest::NET_SIS_complete_quest{1});
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\ndone");
    Cache<QuestRegion>().UpdateQuestData(quest::NET_SIS_delete_quest{1});
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\nopen");
    Cache<QuestRegion>().InitPlayerQuestCompleteList({{1}});
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\ndone");
    Accept(1);
    EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), "T\n0/2 0/3") << "a bounty may be taken again";
}

TEST_F(QuestRegionTest, ALostLevelClosesAQuestUntilItIsReachedAgain) {
    StringConfig::LoadFromFile("E_QuestC_7:from {0}\nE_QuestC_9:open");
    support::AddRecords<QuestTmpl>(R"({"id": 1, "questTitle": "T", "questLv": 10})");
    const QuestTmpl& tmpl = *QuestTmpl::Find(1);
    for (const auto& [level, summary] : {std::pair(10, "T\nopen"), {1, "T\nfrom 10"}, {10, "T\nopen"}}) {
        Cache<RoleRegion>().UpdateRoleLevelData({.dw_role_id = 7, .nLevel = int16_t(level)});
        EXPECT_EQ(Cache<QuestRegion>().GetQuestSummary(tmpl), summary);
    }
}

TEST_F(QuestRegionTest, ListsAcceptedAndOpenQuestsOrTheNextOne) {
    support::AddRecords<QuestTmpl>(R"({"id": 1, "questLv": 14}, {"id": 2, "questLv": 12}, {"id": 3, "questLv": 12},
        {"id": 4, "questType": 13}, {"id": 5, "questType": 99}, {"id": 8, "questType": 13, "questLv": 11})");
    EXPECT_THAT(Panel(), ElementsAre(2));

    support::AddRecords<QuestTmpl>(R"({"id": 6}, {"id": 7})");
    for (const int16_t id : {7, 404, 4}) Accept(id);
    EXPECT_THAT(Panel(), ElementsAre(7, 4, 6));
    EXPECT_EQ(Cache<QuestRegion>().GetRewardQuest()->u16QuestID, 4);

    Cache().ClearData();
    Accept(7);
    EXPECT_FALSE(Cache<QuestRegion>().PlayerQuestProgressData()) << "the lists must still be asked for";
}

}  // namespace
}  // namespace tyrsk
