#include "gameCore/settings/AppConsole.h"

#include "gameBase/archives/ABManager.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameProtocal/tyrsk/Settings.h"
#include "support/game/RouteTest.h"

namespace tyrsk {
namespace {

using AppConsoleTest = support::RouteTest;

bool Console(std::string_view line) {
    return AppConsole::Instance().SendCommand(line);
}

TEST_F(AppConsoleTest, AcceptsOnlyCorrectLinesOfKnownTypes) {
    for (const char* line : {"", "/", "/gm", "gm x", "/ gm x", "/GM x", "/foo bar", "/gm-x y", "/gm a\nb"}) {
        EXPECT_FALSE(Console(line)) << line;
    }
    for (const char* line : {"/gm ", "/openui   ", "/setcfg trade_tax", "/setcfg nothing 1", "/setcfg\ttrade_tax  7"}) {
        EXPECT_TRUE(Console(line)) << line;
    }
    EXPECT_EQ(GAMECFG::Instance().trade_tax, 7);
    EXPECT_TRUE(Sent<NET_SIC_gm_command>().empty());
}

TEST_F(AppConsoleTest, ShortensAGmCommandToTheSizeOfItsField) {
    Console("/gm　add 1 ");
    Console("/gm " + std::string(130, 'x'));
    const auto sent = Sent<NET_SIC_gm_command>();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].szCommand.Text(), "add 1 ");
    EXPECT_EQ(sent[1].szCommand.Text(), std::string(128, 'x'));
    NetManager::Instance()->ClearGameChannel();
    EXPECT_TRUE(Console("/gm x"));
}

TEST_F(AppConsoleTest, LoadsOnlyNamesWithoutPaths) {
    FinishLoading();
    for (const char* line : {"/loadscene ../login", "/loadscene ", "/loadscene a/b", "/openui ../x:1", "/openui :1"}) {
        EXPECT_TRUE(Console(line));
        EXPECT_FALSE(App().FadeLoadingView()->IsRunning()) << line;
        EXPECT_TRUE(ABManager::Instance().IsIdle()) << line;
    }
    Show(R"(<Box name="ProbeView" component="GameView" active="false"/>)", Ui().viewManager->viewRoot.Get());
    Console("/openui ProbeView:a/b");
    EXPECT_TRUE(Ui().IsViewOpened("ProbeView"));
    Console("/loadscene login");
    EXPECT_TRUE(App().FadeLoadingView()->IsRunning());
}

TEST_F(AppConsoleTest, ALogoutByThePlatformCancelsTheRunningLoad) {
    struct Endless : LoadingView::LoadingTask {
        void OnTaskUpdate(LoadingView::ProgressInfo&) override {}
    };
    const auto load = std::make_shared<Endless>();
    App().FadeLoadingView()->StartLoadingTask(load);
    Ui().BackToLoginScene("");
    EXPECT_EQ(load.use_count(), 1);
    EXPECT_TRUE(App().FadeLoadingView()->IsRunning());
}

}  // namespace
}  // namespace tyrsk
