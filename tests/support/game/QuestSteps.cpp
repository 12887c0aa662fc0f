#include "support/game/QuestSteps.h"

#include "sandbox/world/Role.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace support {
namespace {

using namespace tyrsk;

constexpr int kMostJourneys = 3;

int32_t MapId() {
    return GameScene::CurrentPlayer() ? GameScene::Current()->SceneMapId : 0;
}

void AwaitArrival(Client& player, const sandbox::Role& role) {
    player.WaitUntil(
        "the server has the player on a map", [&] { return role.map != nullptr; }, 30);
    WaitForMap(player, role.mapId);
}

}  // namespace

void TalkTo(Client& player, int32_t npcId) {
    player.MakeCurrent();
    const CEntity* npc = WorldTest::World().FindNpcByNpcTmplId(npcId);
    if (!npc) throw DriverError("the map has no NPC " + std::to_string(npcId));
    player.Click(WorldTest::OnScreen(npc->Position() + Vec3(0, 0, 0.4f)));
    FinishLoading(player);
}

void Choose(Client& player, const std::string& text) {
    player.Click(player.WaitFor("views/" + text));
    FinishLoading(player);
}

void ClickQuest(Client& player, const std::string& title) {
    for (Node* row : player.FindAll("questDesc")) {
        if (player.TextOf(row).find(title) != std::string::npos) return player.Click(row);
    }
    throw DriverError("there is no quest " + title);
}

void FollowUntil(Client& player, const sandbox::Role& role, const std::string& title, const std::string& button) {
    player.Advance(1);  // accepting a quest may start a journey
    AwaitArrival(player, role);
    for (int journeys = 0; journeys < kMostJourneys && !player.Sees(button); ++journeys) {
        const int32_t start = MapId();
        ClickQuest(player, title);
        player.WaitUntil(
            title + " leads on", [&] { return player.Sees(button) || MapId() != start; }, 90);
        AwaitArrival(player, role);
    }
    Choose(player, button);
}

}  // namespace support
