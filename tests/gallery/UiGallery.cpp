/*
 * Stages the loading screen, text and confirmation boxes, and the HUD in several shapes. Entries
 * made with APP_GALLERY start from the app itself, the others from a ready UI.
 */
#include "engine/render/Screen.h"
#include "gallery/Gallery.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/DescView.h"
#include "gameCore/ui/GameCostConfirmBox.h"

namespace tyrsk {
namespace {

// Reports the same 64 on every update, so the loading screen holds still for its picture.
struct HalfwayTask : LoadingView::LoadingTask {
    void OnTaskUpdate(LoadingView::ProgressInfo& info) override {
        info.progressValue = 64;
        info.tipsInfo = "闭关修炼时，族中弟子仍会照料灵田。";
    }
};

APP_GALLERY(LoadingScreen) {
    App().DefaultLoadingView()->StartLoadingTask(std::make_shared<HalfwayTask>());
}

APP_GALLERY(DescView) {
    DescView::Show(
        "<color=#c9a85c>灵根</color>决定修炼的快慢，也决定能够修习哪些功法。\n"
        "灵根越纯，吸纳灵气越快；五行俱全者进境虽缓，却可兼修各系法术。\n服用洗髓丹可以重塑灵根。");
}

GALLERY(GameCostConfirmBox) {
    Ui().OpenConfirmBox("GameCostConfirmBox", [](GameConfirmBox* box) {
        // The cast is unchecked: it holds only because the box was opened under the name of this
        // very type.
        static_cast<GameCostConfirmBox*>(box)->Init("是否花费<color=#4fb596>20仙玉</color>立即完成炼制？", {}, {});
        return true;
    });
}

GALLERY(HudFrame) {
    // The marker is attached to the settings button under the key Skill, while the key opened next
    // is its child, Skill.LevelUp.
    Show(R"(<Redpoint key="Skill"/>)", Find("btnSetting"));
    Ui().OpenRedpoint("Skill.LevelUp");
    config::SceneTmpl dungeon;
    dungeon.SceneType = Constants::kSceneTypeDungeon;
    Ui().AfterGameSceneChanged(dungeon);
    Ui().ShowTeamAcceptNotify(true);
    Ui().ShowLocatePlayerButton(true);
    Ui().ShowQuitControllButton(true);
    Ui().ShowPlainButton(true);
    Ui().ShowOperateButton(1010601);
    Screen::SetResolution(1024, 768);
    Picture("4x3");
    Screen::SetResolution(1680, 720);
    Picture("21x9");
    // The resolution is set for the whole screen, so it is put back after the two unusual shapes.
    Screen::SetResolution(Screen::kDefaultWidth, Screen::kDefaultHeight);
}

APP_GALLERY(HudFoldedOnPc) {
    StartGameUI("gameui_pc");
    Click("btnFold");
}

}  // namespace
}  // namespace tyrsk
