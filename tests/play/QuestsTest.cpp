#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Format.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "sandbox/items/Inventory.h"
#include "sandbox/items/Purse.h"
#include "support/game/PlayTest.h"
#include "support/game/QuestSteps.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using namespace Constants;

constexpr int32_t kVillage = WorldTest::kVillage, kWilds = WorldTest::kWilds, kCrossMap = 1003;
constexpr int32_t kUsher = 3005, kHerb = 10105, kSword = 9000002, kRobe = 9000202;
constexpr int16_t kFirstQuest = 1, kLastQuest = 5, kHerbQuest = 101;

class QuestPlayTest : public PlayTest {
protected:
    QuestPlayTest() { EnterGame(*this); }

    static uint8_t StateOf(int32_t questId) { return Cache<QuestRegion>().GetQuestState(questId); }
    static int32_t MapId() { return GameScene::CurrentPlayer() ? GameScene::Current()->SceneMapId : 0; }

    int32_t Owned(int32_t itemId) {
        return server.Inside([&] { return sandbox::Inventory::Of(role).Count(itemId); });
    }

    sandbox::Role& role = LeaderOf(*this);
};

TEST_F(QuestPlayTest, TakesAQuestFromTheElderAndIsLedThroughTheChain) {
    const int64_t silver = sandbox::Purse::Of(role).Get(Constants::ECCT_BagSilver);
    const int32_t swords = Owned(kSword), robes = Owned(kRobe);
    for (int turn = 0; turn < 2; ++turn) ClickThrough(*this, "questPanel/heading");
    TalkTo(*this, WorldTest::kElder);
    Choose(*this, "请教修行之道");
    Choose(*this, "再说点别的");
    Choose(*this, "[主] 初入仙途");
    SavePicture("play-quest-offer");
    Choose(*this, "接受任务");
    WaitUntilGone("NpcDialogView");

    int32_t questId = kFirstQuest;
    for (const char* title : {"初入仙途", "村外狼踪", "除狼患", "獠牙入药", "回村复命"}) {
        SCOPED_TRACE(title);
        if (questId != kFirstQuest) FollowUntil(*this, role, title, "接受任务");
        FollowUntil(*this, role, title, "完成任务");
        WaitUntil("the quest is completed", [&] { return StateOf(questId) == kQuestState_completed; });
        Advance(0.5f);
        SavePicture(Format("play-quest-{0}", questId));
        ++questId;
    }

    EXPECT_EQ(MapId(), kVillage);
    EXPECT_EQ(Owned(kSword), swords + 1);
    EXPECT_EQ(Owned(kRobe), robes + 1);
    EXPECT_GE(sandbox::Purse::Of(role).Get(Constants::ECCT_BagSilver), silver + 780);
    EXPECT_GE(Cache<RoleRegion>().playerRoleLevel(), 4);

    FollowUntil(*this, role, "采凝露草", "接受任务");
    Advance(1);
    Click("questDesc");
    WaitForMap(*this, kWilds);
    Click("questDesc");
    const auto isAmongHerbs = [] { return WorldTest::World().GetNearMonster(WorldTest::Me().Position(), 3); };
    WaitUntil("the player is among the herbs", isAmongHerbs, 20);
    server.Inside([&] { sandbox::Inventory::Of(role).Give(kHerb, 3); });
    FollowUntil(*this, role, "采凝露草", "完成任务");
    WaitUntil("the herbs are delivered", [] { return StateOf(kHerbQuest) == kQuestState_completed; });
}

TEST_F(QuestPlayTest, TheServerRefusesEarlyRequestsAndKeepsQuestsDuringAServerChange) {
    NetManager::Send(quest::NET_SIC_npc_accept_quest{.u16QuestID = kLastQuest});
    WaitFor(StringConfig::GetValue("E_Quest_1"));
    NetManager::Send(quest::NET_SIC_complete_quest{.u16QuestID = kFirstQuest});
    WaitFor(StringConfig::GetValue("E_Quest_2"));
    NetManager::Send(quest::NET_SIC_npc_accept_quest{.u16QuestID = kFirstQuest});
    WaitFor("完成任务");
    FinishLoading(*this);
    Click("NpcQuestDetailView/btnClose");
    Advance(2);

    TalkTo(*this, WorldTest::kElder);
    Choose(*this, "前往问道台（跨服）");
    WaitForMap(*this, kCrossMap);
    EXPECT_TRUE(SeesText("拜访药师苏芷"));
    TalkTo(*this, kUsher);
    Choose(*this, "返回青云村");
    WaitForMap(*this, kVillage);
    Advance(1);
    EXPECT_EQ(FindAll("欢迎道友踏上修仙之路！").size(), 1u) << "the return is not a first arrival";

    TalkTo(*this, WorldTest::kElder);
    Choose(*this, "传送到苍狼原");
    WaitForMap(*this, kWilds);
    Advance(2);
    Click("questDesc");  // sends the player back to the village, to the healer
    WaitForMap(*this, kVillage);
    Click("questDesc");
    WaitFor("完成任务");
    FinishLoading(*this);
    Click("NpcQuestDetailView/btnClose");
    FinishLoading(*this);
    Click("nearNpc");
    WaitFor("请教丹药的用法");
}

}  // namespace
