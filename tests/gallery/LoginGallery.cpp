#include "engine/render/Screen.h"
#include "gallery/Gallery.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameCore/login/notices/LoginNoticeView.h"
#include "support/game/LoginSteps.h"
#include "support/game/PlayTest.h"

namespace support {
namespace {

GALLERY_WITH(PlayTest, LoginNotices) {
    Click("同意");
    Get<tyrsk::LoginNoticeView>("LoginNoticeView")
        ->InitView({{"12月28日停服维护公告", "今夜子时停服。"}, {"公告", "无"}});
}

GALLERY_WITH(PlayTest, LoginAccount) {
    CloseNotices(*this);
    Picture("entry");
    Click("注册账号");
    Picture("register");
    Click("返回");
    Click("账号登录");
    Fill("username", "青莲居士");
    Fill("password", "secret");
}

GALLERY_WITH(PlayTest, LoginScene) {
    LogIn(*this);
    engine::Screen::SetResolution(1024, 768);
    Picture("4x3");
    engine::Screen::SetResolution(1680, 720);
    Picture("21x9");
    engine::Screen::SetResolution(engine::Screen::kDefaultWidth, engine::Screen::kDefaultHeight);
}

GALLERY_WITH(PlayTest, LoginServerList) {
    LogIn(*this);
    Click("btnChangeServer");
}

GALLERY_WITH(PlayTest, LoginPrivacy) {
    CloseNotices(*this);
    Click("btnPrivacy");
    Picture("consent");
    ClickLink("consentText", "agreement");
}

}  // namespace
}  // namespace support
