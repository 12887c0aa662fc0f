#include <algorithm>
#include <array>

#include "Zevrin.CoreModule/Logger.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/login/EntryRequest.h"
#include "gameCore/login/phone/VerificationView.h"
#include "gameCore/login/roles/RoleRequests.h"
#include "gameCore/shell/GameSceneManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/Account.h"
#include "gameProtocal/tyrsk/CrossServer.h"
#include "gameProtocal/tyrsk/RoleList.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/Settings.h"

namespace tyrsk::routes {

ROUTE(NET_SIS_select_role) {
    if (!Refused("E_SelectRole", msg.dw_error_code)) return;
    Logger::Warn("login failed: the server refused the role ({0})", msg.dw_error_code);
    Waitting::End(kWaitEntry);
    RoleRequests::OnEntryRefused();
}
ROUTE(NET_SIS_goto_new_map) {
    GameSceneManager::Instance().OnGoToNewMap(msg);
}

ROUTE(NET_S2C_Get_Operation_Data) {
    // Ignores a second reply. Only the client changes the settings, so the reply has nothing new and may lack the
    // latest changes.
    if (PlayerSetting::Instance().AwaitsReply()) PlayerSetting::Instance().Setup(msg);
}

ROUTE(NET_S2C_can_connect_ret) {
    Refused("E_Cross", msg.dwErrorCode);  // only shows the error: the request below is sent in any case
    GameSceneManager::Instance().OnCanConnectCrossServResult(msg.bCross, msg.nJoinType);
}

ROUTE(NET_S2C_connect_server) {
    GameSceneManager::Instance().OnConnectServer(msg);
}

ROUTE_PASSING_ON(NET_S2C_VerifyPhoneResult) {
    constexpr int32_t kCodeSent = 22;
    // The texts with these codes are for the window, and are no error messages. So show the code itself.
    constexpr std::array kOwnTexts = {1, 2, 7, 8};
    if (std::ranges::count(kOwnTexts, msg.nError) > 0) return Tip::Show(Format("手机绑定失败（{0}）", msg.nError));
    if (msg.nError != kCodeSent && Refused("E_Verify", msg.nError)) return;
    auto* view = GameUI::Loaded<VerificationView>();
    if (!view) return;
    if (msg.nError == kCodeSent) {
        view->OnGetVerificationCodeRequestSuccess();
    } else {
        view->OnVerifyPhoneResultSuccess(msg);
    }
}

}  // namespace tyrsk::routes
