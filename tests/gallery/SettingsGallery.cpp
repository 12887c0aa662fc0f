/*
 * Walks through the tabs of the settings view and of the GM panel, taking a picture of each tab in
 * the loops and ending on one more tab.
 */
#include "gallery/Gallery.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/settings/gm/GMCommand.h"
#include "support/game/HudTest.h"

namespace tyrsk {
namespace {

using support::HudTest;

GALLERY_WITH(HudTest, SettingPages) {
    Plan().SetAutoUseItem(PlayerSetting::kPlayer, 0, kPill);
    OpenView("SettingView");
    for (const auto& [tab, name] : {std::pair{"战斗", "fight"}, {"自动服药", "autoUse"}, {"拾取", "pick"}}) {
        Click(tab);
        Picture(name);
    }
    Click("TabHeaders/系统");
}

GALLERY_WITH(HudTest, GMPanel) {
    // The account list and the logged-in user must hold the same id for this user to count as a GM
    // account.
    GAMECFG::Instance().GMAccountList = {"gm"};
    LoginDataCache::Instance().SetLoginedData({.userId = "gm"});
    // The search includes inactive nodes, so the command is found even while it is hidden, and is
    // then shown.
    Show("<Box><GMPanel/></Box>")->FindInChildren<GMCommand>(Inactive::Include)->Show(true);
    for (const auto& [tab, name] : {std::pair{"地图", "maps"}, {"更多", "more"}}) {
        Click(tab);
        Picture(name);
    }
    Click("道具");
}

}  // namespace
}  // namespace tyrsk
