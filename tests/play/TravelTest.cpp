#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/InputField.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/SkillItem.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameCore/world/player/numbers/BattleNumManager.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/CrossServer.h"
#include "gameProtocal/tyrsk/Login.h"
#include "gameProtocal/tyrsk/Settings.h"
#include "sandbox/world/Role.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;

constexpr int32_t kVillage = WorldTest::kVillage, kWilds = WorldTest::kWilds, kCrossMap = 1003, kMerchant = 3002;

/// Right-clicks the map in the direction of `goal`, but not further than kReach from the player.
void WalkTowards(Client& player, Vec2 goal) {
    constexpr float kReach = 2.5f;  // beyond the elder and the disciple, who would take the click
    const Vec2 point = WorldTest::OnScreen(MoveTowards(WorldTest::Me().Position(), {goal.x, 0, goal.y}, kReach));
    Input::FeedPointerDown(point, MouseButton::Right);
    Input::FeedPointerUp(point, MouseButton::Right);
    player.Advance(0.5f);
}

TEST_F(PlayTest, EntersTheVillageWalksToTheWildsAndReturns) {
    EnterGame(*this);
    EXPECT_TRUE(WorldTest::World().FindNpcByNpcTmplId(WorldTest::kElder));
    SavePicture("play-village");

    for (const int32_t next : {kWilds, kVillage}) {
        const Ref<GameScene> scene = GameScene::Current();
        const auto gate = std::ranges::find(scene->connectList, next, &GameMapConnect::dst_map_id);
        ASSERT_NE(gate, scene->connectList.end());
        const Vec2 goal = gate->areaRect.Center();
        for (int clicks = 0; scene && clicks < 40; ++clicks) WalkTowards(*this, goal);
        WaitForMap(*this, next);
        if (next == kWilds) SavePicture("play-wilds");
    }
}

TEST_F(PlayTest, TheMapsLeadToPeoplePointsExitsAndOtherMaps) {
    sandbox::Role& role = LeaderOf(*this);
    role.mapId = kVillage;
    role.position = {10, 10};
    EnterGame(*this);
    const auto open = [&](const char* button, const char* view) {
        Click(button);
        WaitFor(view);
        Advance(0.5f);
    };
    const auto distance = [](const Vec3& point) { return glm::distance(WorldTest::Me().Position(), point); };
    const Vec3 merchant = WorldTest::World().FindNpcByNpcTmplId(kMerchant)->Position(), middle(20, 0, 15);
    ASSERT_GT(distance(merchant), 5);

    open("btnSmallMap", "SceneMapView");
    Click("SceneMapView/货郎 钱多");
    WaitUntil("the player is within call", [&] { return distance(merchant) < 3.7f; });
    Click("SceneMapView/pathDrawer");
    WaitUntil("the player has come back", [&] { return distance(middle) < 1; });

    Click("SceneMapView/苍狼原");
    WaitForMap(*this, kWilds);
    open("btnSmallMap", "SceneMapView");
    open("世界地图", "WorldMapView");
    open("btnVillage", "SceneInfoView");
    Click("传送");
    WaitForMap(*this, kVillage);
}

TEST_F(PlayTest, TheServerAgreesWithTheStickAlsoOnASlowConnection) {
    const sandbox::Role& role = EnterGame(*this);
    for (const float delay : {0.0f, 0.3f}) {
        server.Latest()->delay = delay;
        const Vec3 start = WorldTest::Me().Position();
        Press(PointOf("stick") + Vec2(40, delay > 0 ? 40 : 0));
        Advance(0.5f);
        if (delay > 0) SavePicture("play-stick");
        Release();
        Advance(1.5f);
        const Vec3 end = WorldTest::Me().Position();
        EXPECT_GE(end.x, start.x + 1);
        EXPECT_TRUE(WorldTest::Me().IsInState(PlayerStateCode::idle));
        EXPECT_EQ(Vec2(role.position), Vec2(end.x, end.z));
    }
}

TEST_F(PlayTest, TravelsToTheCrossServerAndBack) {
    const int32_t roleId = EnterGame(*this).Id();
    Advance(1);
    const auto skillsOnBar = [] { return SkillPanel::Current()->GetNode()->AllInChildren<SkillItem>().size(); };
    const size_t skills = skillsOnBar();
    ASSERT_GT(skills, 5u);
    Click("chatStrip");
    for (const int32_t next : {kCrossMap, kVillage}) {
        WorldTest::World().SendGotoCrossServMap(std::to_string(kCrossMap));
        WaitForMap(*this, next);
        EXPECT_TRUE(InputField::IsAnyEditing()) << "the player can continue a line in the chat";
        EXPECT_EQ(WorldTest::World().crossSceneType != 0, next == kCrossMap);
        EXPECT_EQ(WorldTest::Me().uid, roleId);
        EXPECT_EQ(skillsOnBar(), skills);
    }
}

TEST_F(PlayTest, ACrossServerThatSendsThePlayerBackAtOnceDoesNotEndTheGame) {
    using Join = NET_SIC_join_game;
    const int32_t roleId = EnterGame(*this).Id();
    const Ref<GameScene> left = GameScene::Current();
    server.Override<Join>([this](sandbox::Session& session, const Join&) {
        session.Send(NET_S2C_connect_server{.dwPort = server.Port(sandbox::ServerKind::Game), .szIP = "127.0.0.1"});
    });
    const size_t joins = server.Received<Join>().size();
    WorldTest::World().SendGotoCrossServMap(std::to_string(kCrossMap));
    WaitUntil("the cross server is asked", [&] { return server.Received<Join>().size() > joins; });
    server.Restore<Join>();
    WaitUntil(
        "the map loads anew", [&] { return !left; }, 30);
    WaitForMap(*this, kVillage);
    EXPECT_EQ(WorldTest::Me().uid, roleId);
}

TEST_F(PlayTest, TwoPlayersSeeEachOtherWalkDashHealDieAndRise) {
    sandbox::Role& role = EnterGame(*this);
    Player other(*this);
    EnterGame(other, "su");
    const Ref<CEntity> seen = GameScene::FindUnit(role.Id());
    ASSERT_TRUE(seen);
    const Vec3 start = seen->Position();

    MakeCurrent();
    WalkTowards(*this, {start.x - 5, start.z - 2});
    other.WaitUntil("the first player has been seen to walk", [&] { return seen->Position().x < start.x - 1; });

    other.Advance(2);
    const Vec3 stop = seen->Position();
    Key(KeyCode::Q);
    other.WaitUntil(
        "it has been seen to dash", [&] { return glm::distance(seen->Position(), stop) > 1; }, 2);
    role.Set(sandbox::Att::HP, 100);
    Key(KeyCode::E);
    other.WaitUntil("the healing rises over it", [] { return BattleNumManager::Instance()->EntryCount() > 0; });

    for (const auto& [command, dead] : {std::pair("att 9 0", true), {"rolerevive", false}}) {
        MakeCurrent();
        NetManager::Send(NET_SIC_gm_command{command});
        other.WaitUntil(command, [&, dead = dead] { return seen->Dead() == dead; });
    }
}

}  // namespace
