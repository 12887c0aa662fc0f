#include "play/monkey/WayOut.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Scene.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "sandbox/world/World.h"
#include "support/game/GameTest.h"
#include "support/game/LoginSteps.h"
#include "support/game/Reach.h"
#include "support/game/RoleSteps.h"
#include "support/game/Servers.h"
#include "support/game/WindowTour.h"

namespace support {

using namespace tyrsk;

namespace {

/// Together the tries must take longer than the heartbeat needs to notice a closed connection.
constexpr int kTries = 200;
constexpr float kSecondsBetweenTries = 0.4f;
/// The client refuses to connect again sooner than this.
constexpr float kSecondsBetweenConnections = 2.1f;

bool IsWindowShown() {
    return Scene::FindComponent<GameView>() != nullptr;
}

bool IsAtBareLogin(Client& player) {
    return Client::IsAtLogin() && ReachablePoint(player, "btnSwitchAccount");
}

/// Closes everything that covers the map. Returns true on the map, and false at the login screen.
bool Leave(Client& player) {
    for (int tries = 0; tries < kTries; ++tries) {
        player.Advance(kSecondsBetweenTries);
        if (IsOnBareMap(player)) return true;
        if (IsAtBareLogin(player)) return false;
        TryToLeave(player);
    }
    throw DriverError(
        Format("the player cannot leave this screen (the client is {0}, the sandbox has {1} sessions):\n{2}",
               NetManager::IsConnected() ? "connected" : "not connected", player.GetServers().server.Sessions().size(),
               player.DescribeScreen()));
}

void OpenWizardAs(Client& player, const std::string& account) {
    player.Click("btnSwitchAccount");
    LeaderOf(player.GetServers(), account);
    LogIn(player, account);
    OpenWizard(player);
}

void Enter(Client& player, const std::string& account) {
    OpenWizardAs(player, account);
    player.Click("StepSelectRecord/slot1");
    player.Click("StepSelectRecord/下一步");
    player.WaitUntil(
        "the player stands on a map", [] { return bool(GameScene::CurrentPlayer()); }, 30);
    if (GameScene::CurrentPlayer()->CurrentLogicState()) throw DriverError("the player sets out by himself");
}

}  // namespace

sandbox::Role* PlayedLeader(Client& player) {
    for (sandbox::Session* session : player.GetServers().server.Sessions()) {
        if (sandbox::Role* leader = sandbox::RoleOf(*session)) return leader;
    }
    return nullptr;
}

bool IsOnBareMap(Client& player) {
    const auto app = AppGUI::Instance();
    if (!GameScene::CurrentPlayer() || app->DefaultLoadingView()->IsRunning() || app->FadeLoadingView()->IsRunning()) {
        return false;
    }
    const sandbox::Role* leader = NetManager::IsConnected() ? PlayedLeader(player) : nullptr;
    return leader && leader->map && !IsWindowShown() && ReachablePoint(player, "stick");
}

void ReturnToMap(Client& player, const std::string& account) {
    if (Leave(player)) return;
    // Checks once more after a pause, because a late reply may still change the screen.
    player.Advance(kSecondsBetweenConnections);
    if (Leave(player)) return;
    Enter(player, account);
    if (!Leave(player)) throw DriverError("the player entered and was sent back to the login screen");
}

void GoToWizard(Client& player, const std::string& account) {
    for (sandbox::Session* session : player.GetServers().server.Sessions()) session->Cut();
    if (Leave(player)) throw DriverError("the player stays on the map without a connection");
    player.Advance(kSecondsBetweenConnections);
    OpenWizardAs(player, account);
}

}  // namespace support
