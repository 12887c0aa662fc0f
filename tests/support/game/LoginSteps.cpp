#include "support/game/LoginSteps.h"

namespace support {

void CloseNotices(Driver& player) {
    player.Step(2);
    if (player.Sees("PrivacyView")) player.Click("PrivacyView/同意");
    if (player.Sees("LoginNoticeView")) player.Click("LoginNoticeView/知道了");
}

void Register(Driver& player, const std::string& account, const std::string& password, const std::string& again) {
    player.Fill("username", account);
    player.Fill("password", password);
    player.Fill("confirm", again);
    player.Click("RegisterPanel/注册");
}

void LogIn(Driver& player, const std::string& account, const std::string& password) {
    CloseNotices(player);
    player.Click("账号登录");
    player.Fill("LoginPanel/username", account);
    player.Fill("LoginPanel/password", password);
    player.Click("LoginPanel/登录");
    player.WaitUntilGone("AccountView");
}

void JoinGame(Driver& player) {
    player.Click("进入游戏");
    player.WaitUntilGone("MainPanel");
}

}  // namespace support
