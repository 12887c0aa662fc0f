#include "support/game/RoleSteps.h"

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/constants/RoleCodes.h"
#include "gameCore/data/regions/MapOrderRegion.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/RoleList.h"
#include "sandbox/account/Account.h"
#include "sandbox/world/World.h"
#include "support/game/GameTest.h"
#include "support/game/LoginSteps.h"
#include "support/game/Servers.h"

namespace support {

sandbox::Role& LeaderOf(Servers& servers, const std::string& account) {
    return *servers.server.Inside([&] {
        sandbox::Account& owner = sandbox::Accounts::Instance().FindOrCreate(account);
        if (const auto& families = owner.State<sandbox::Families>(); !families.empty()) return families.front();
        return &sandbox::World::Instance().FoundFamily(owner, {.szRoleName = account,
                                                               .AvatarAtt = {.bySex = tyrsk::Constants::ES_Man},
                                                               .eClassType = 1,
                                                               .cfr = {.familyGenealogy = "安明仁承"}});
    });
}

sandbox::Role& EnterGame(Client& player, const std::string& account) {
    sandbox::Role& leader = LeaderOf(player.GetServers(), account);
    LogIn(player, account);
    OpenWizard(player);
    player.Click("StepSelectRecord/下一步");
    WaitForMapOrder(player);
    WaitForMap(player, leader.mapId);
    return leader;
}

void OpenWizard(Driver& player) {
    JoinGame(player);
    player.WaitFor("StepSelectRecord");
}

void BeginFamily(Driver& player) {
    player.Click("StepSelectRecord/开创家族");
    player.Click("StepSelectRecord/下一步");
    if (player.Sees("StepShowStory")) player.Click("StepShowStory/下一步");
}

void NameLeader(Driver& player, const std::string& surname, const std::string& givenName) {
    player.Fill("surname", surname);
    player.Fill("givenName", givenName);
    player.Click("StepLeader/下一步");
}

void FoundFamily(Client& player, const std::string& surname, const std::string& givenName) {
    OpenWizard(player);
    BeginFamily(player);
    NameLeader(player, surname, givenName);
    player.Click("StepReikiRootTalent/开创家族");
    WaitForMapOrder(player);
}

void WaitForMapOrder(Client& player) {
    player.WaitUntil("the map order", [&] {
        return player.Inside([] { return tyrsk::Cache<tyrsk::MapOrderRegion>().GoToNewMapData() != nullptr; });
    });
}

void WaitForMap(Client& player, int32_t mapId) {
    using namespace tyrsk;
    player.WaitUntil(
        Format("the player stands on the map {0}", mapId),
        [mapId] {
            const auto app = AppGUI::Instance();
            return GameScene::CurrentPlayer() && GameScene::Current()->SceneMapId == mapId &&
                   !app->DefaultLoadingView()->IsRunning() && !app->FadeLoadingView()->IsRunning();
        },
        30);
    FinishLoading(player);
}

void ClickThrough(Driver& player, const Target& target) {
    player.Click(target);
    FinishLoading(player);
    player.Advance(0.4f);
}

void OpenSettings(Driver& player, const std::string& tab) {
    ClickThrough(player, "btnSetting");
    player.Click("TabHeaders/" + tab);
}

void LogOut(Driver& player) {
    player.Click("返回登录");
    player.Click("确定");
    player.WaitFor("AccountView", 30);
    player.Advance(2);  // the client refuses to connect twice within two seconds
}

}  // namespace support
