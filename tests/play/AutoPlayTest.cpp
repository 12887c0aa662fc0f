#include <gmock/gmock.h>

#include "engine/scene/Time.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/ItemActions.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "sandbox/combat/Monsters.h"
#include "sandbox/combat/Skills.h"
#include "sandbox/family/Kin.h"
#include "sandbox/items/Inventory.h"
#include "support/game/ItemSteps.h"
#include "support/game/KillsOf.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using sandbox::Att;

constexpr int32_t kVillage = WorldTest::kVillage, kWilds = WorldTest::kWilds;
constexpr int32_t kPotion = 10001, kTreasureMap = 10003, kShiftTalisman = 10006, kWolfFang = 10101;

class AutoPlayTest : public PlayTest {
protected:
    void Enter(int32_t mapId, int delayMilliseconds = 0) {
        if (mapId == kWilds) {
            role.mapId = kWilds;
            role.position = {12.25f, 15.25f};
        }
        EnterGame(*this);
        server.Latest()->delay = static_cast<float>(delayMilliseconds) / 1000;
    }

    static void ChoosePotion() { PlayerSetting::Instance().SetAutoUseItem(PlayerSetting::kPlayer, 0, kPotion); }

    /// Clicks the tracked quest, and then `button` in the dialog that opens when the player arrives.
    void FollowQuest(const char* button) {
        Click(WaitFor("questDesc"));
        Answer(button);
    }
    void Answer(const char* button) {
        WaitFor(button, 30);
        FinishLoading(*this);
        Click(button);
        Advance(1);
    }

    sandbox::Inventory& Bag() { return sandbox::Inventory::Of(role); }
    int Kills() { return KillsOf(role); }

    sandbox::Role& role = LeaderOf(*this);
};

/// The parameter is the delay of the connection in milliseconds.
class AutoPlayOnLineTest : public AutoPlayTest, public testing::WithParamInterface<int> {};

INSTANTIATE_TEST_SUITE_P(Delay, AutoPlayOnLineTest, testing::Values(0, 300), testing::PrintToStringParamName());

TEST_P(AutoPlayOnLineTest, FightsLootsAndDrinksByItself) {
    Enter(kWilds, GetParam());
    ChoosePotion();
    const int32_t potions = Bag().Count(kPotion);
    server.Inside([&] {
        role.Set(Att::HP, role.Get(Att::MaxHP) * 2 / 5);
        sandbox::Summon(*role.map, *config::MonsterTmpl::Find(WorldTest::kWolf), role.position + Vec2(3, 0));
    });
    Click("btnAutoFight");
    WaitUntil(
        "a wolf is dead", [&] { return Kills() > 0; }, 30);
    if (GetParam() == 0) SavePicture("auto-fight");
    EXPECT_EQ(Bag().Count(kPotion), potions - 1);
    WaitUntil("its fang is in the bag",
              [] { return Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, kWolfFang) != nullptr; });

    Press(PointOf("stick") + Vec2(-40, 0));
    Advance(1);
    Release();
    EXPECT_FALSE(WorldTest::Me().IsInAutoFight());
}

TEST_P(AutoPlayOnLineTest, NoSkillCoolsDownWithoutACast) {
    Enter(kWilds, GetParam());
    Click("btnAutoFight");
    std::map<int32_t, float> cooldownEnds;
    int cooldowns = 0;
    for (const float end = Time::Real() + 30; Time::Real() < end; Step()) {
        for (const sandbox::HeldSkill& skill : sandbox::SkillsOf(role)) {
            // The server's message about a running cooldown changes its end, so only count one that begins after the
            // last has ended.
            const float ends = Cache<SkillRegion>().TryGetRoleSkillCoolDownEndTime(skill.tmpl->id / 100);
            const float ended = std::exchange(cooldownEnds[skill.tmpl->id], ends);
            if (skill.tmpl->cd > 0 && ends > Time::Real() && ends != ended && ended <= Time::Real()) ++cooldowns;
        }
    }
    Click("btnAutoFight");
    Advance(1);
    const auto casts = std::ranges::count_if(server.Received<NET_SIC_skill>(), [](const NET_SIC_skill& cast) {
        return config::SkillTmpl::Find(cast.dwSkillID)->cd > 0;
    });
    EXPECT_GT(cooldowns, 5);
    EXPECT_GE(casts, cooldowns);
}

TEST_P(AutoPlayOnLineTest, AQuestLeadsToAnNpcOnAnotherMap) {
    constexpr int32_t kErrandToTheGuard = 2;
    Enter(kVillage, GetParam());
    FollowQuest("acceptButton");
    Answer("completeButton");
    if (GetParam() == 0) SavePicture("auto-near-npc");
    FollowQuest("acceptButton");
    WaitForMap(*this, kWilds);
    FollowQuest("completeButton");
    EXPECT_EQ(Cache<QuestRegion>().GetQuestState(kErrandToTheGuard), Constants::kQuestState_completed);
}

TEST_P(AutoPlayOnLineTest, DigsUpTwoTreasuresOnOneVisit) {
    Enter(kWilds, GetParam());
    server.Inside([&] { Bag().Give(kTreasureMap); });
    Key(KeyCode::B);
    WaitFor("BagView");
    Advance(1);
    for (const int32_t left : {1, 0}) {
        DoubleClickItem(*this, kTreasureMap);
        WaitUntil(
            "the server has taken the map", [&] { return Bag().Count(kTreasureMap) == left; }, 15);
        Advance(1);
    }
    EXPECT_EQ(server.Received<NET_SIC_use_item>().size(), 2u);
}

TEST_P(AutoPlayOnLineTest, AControlledDiscipleUsesTreasureMapsAndTalismans) {
    Enter(kWilds, GetParam());
    sandbox::Role& disciple = *role.disciples.at(0);
    server.Inside([&] { Bag().Give(kShiftTalisman); });
    WaitUntil("she is there", [&] { return GameScene::FindUnit(disciple.Id()); });
    WorldTest::World().SetControllActor(disciple.Id());
    Key(KeyCode::B);
    WaitFor("BagView");
    Advance(1);
    DoubleClickItem(*this, kTreasureMap);
    WaitUntil(
        "the server has taken the map", [&] { return Bag().Count(kTreasureMap) == 0; }, 15);

    const Vec2 leaders = role.position, start = disciple.position;
    DoubleClickItem(*this, kShiftTalisman);
    WaitUntil("she has shifted", [&] { return disciple.position != start; });
    Advance(1);
    EXPECT_EQ(role.position, leaders);
    EXPECT_EQ(Vec2(WorldTest::Me().Position().x, WorldTest::Me().Position().z), disciple.position);
    EXPECT_EQ(WorldTest::Me().uid, disciple.Id());
    EXPECT_EQ(server.Received<NET_C2S_load_complete>().size(), 1u);

    server.Inside([&] { sandbox::Dismiss(disciple); });
    EXPECT_EQ(role.controlled, &role);
    WaitUntil("the leader is steered", [&] { return WorldTest::Me().uid == role.Id(); });
}

TEST_F(AutoPlayTest, KeepsKillingForTenMinutes) {
    server.Inside([&] { role.SetLevel(10); });
    Enter(kWilds);
    ChoosePotion();
    Key(KeyCode::T);
    for (int minute = 1; minute <= 10; ++minute) {
        const int before = Kills();
        Advance(60);
        ASSERT_GT(Kills(), before) << "in minute " << minute;
    }
    EXPECT_TRUE(WorldTest::Me().IsInAutoFight());
}

}  // namespace
