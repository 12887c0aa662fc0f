#include "gameCore/login/LoadLoginScene.h"

#include "gameBase/net/NetManager.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/FadeLoadingView.h"

namespace tyrsk {

void LoadLoginScene() {
    NetManager::Instance()->ClearGameChannel();  // or the server could still order the player elsewhere
    // A map that is still loading would keep the screen from the login scene.
    AppGUI::Instance()->DefaultLoadingView()->Close();
    AppGUI::Instance()->FadeLoadingView()->Close();
    AppConsole::Instance().SendCommand("/loadscene login");
}

}  // namespace tyrsk
