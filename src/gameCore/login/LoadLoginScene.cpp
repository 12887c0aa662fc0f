#include "gameCore/login/LoadLoginScene.h"

#include "gameBase/net/NetManager.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/FadeLoadingView.h"

namespace tyrsk {

void LoadLoginScene() {
    NetManager::Instance()->ClearGameChannel();  // otherwise the server could still send the player to a map
    // A map that is still loading would keep its loading screen over the login scene.
    AppGUI::Instance()->DefaultLoadingView()->Close();
    AppGUI::Instance()->FadeLoadingView()->Close();
    AppConsole::Instance().SendCommand("/loadscene login");
}

}  // namespace tyrsk
