#include "engine/ui/Image.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/ui/ScreenFade.h"
#include "support/core/LogCapture.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

using AppGUITest = support::AppTest;

struct SteeredTask : Tracked, LoadingView::LoadingTask {
    void OnTaskUpdate(LoadingView::ProgressInfo& info) override {
        if (during) during();
        info = report;
    }
    LoadingView::ProgressInfo report;
    std::function<void()> during;
};

float OpacityOf(const Component* cover) {
    return cover->GetNode()->Get<Image>()->GetColor().a;
}

TEST_F(AppGUITest, ASecondAppGUIDestroysItself) {
    LogCapture log;
    const auto first = AppGUI::Instance();
    Show(R"(<Box name="holder"><Box name="second" component="AppGUI"/></Box>)");
    EXPECT_TRUE(log.TakeError("AppGUI is Singleton!"));
    EXPECT_FALSE(Sees("second"));
    EXPECT_EQ(AppGUI::Instance(), first);
}

TEST_F(AppGUITest, TheLoadingScreenShowsOneTaskUntilItIsComplete) {
    DefaultLoadingView* screen = App().DefaultLoadingView();
    const auto task = std::make_shared<SteeredTask>();
    task->report = {"", "提示", 42};
    EXPECT_TRUE(screen->StartLoadingTask(task));
    Step();
    EXPECT_EQ(TextOf(screen), "提示|42%");
    EXPECT_FALSE(Sees("DefaultLoadingView/background"));

    LogCapture log;
    EXPECT_FALSE(screen->StartLoadingTask(std::make_shared<SteeredTask>()));
    EXPECT_TRUE(log.TakeError("StartLoadingTask Failed!"));

    task->report.background = "nowhere";
    FinishLoading();
    EXPECT_TRUE(log.TakeError("ui/bg/nowhere"));
    EXPECT_NE(Get<Image>("DefaultLoadingView/background")->GetSprite(), nullptr);
    task->report.progressValue = 150;
    Step();
    EXPECT_FALSE(Sees(screen));
    EXPECT_EQ(task.use_count(), 1);
}

TEST_F(AppGUITest, ALoadingTaskMayStartAnotherOrBeDestroyed) {
    LoadingView* screen = App().DefaultLoadingView();
    auto next = std::make_unique<SteeredTask>();
    auto first = std::make_shared<SteeredTask>();
    first->report.progressValue = 100;
    first->during = [&] {
        screen->Close();
        screen->StartLoadingTask(next.get());
    };
    screen->StartLoadingTask(std::move(first));
    Step(3);
    EXPECT_TRUE(screen->IsRunning());
    next.reset();
    Step();
    EXPECT_FALSE(screen->IsRunning());
}

TEST_F(AppGUITest, TheFadeScreenIsOpaqueBetweenItsEnds) {
    SteeredTask task;
    App().FadeLoadingView()->StartLoadingTask(&task);
    for (const auto& [progress, opacity] : {std::pair{0, 0.0f}, {5, 1}, {50, 1}, {97, 0.648f}, {100, 0}}) {
        task.report.progressValue = progress;
        Step();
        EXPECT_NEAR(OpacityOf(App().FadeLoadingView()), opacity, 0.001) << progress;
    }
}

TEST_F(AppGUITest, TheScreenFadesOutOnlyAfterFadingIn) {
    ScreenFade* fade = App().ScreenFadeView();
    int calls = 0;
    EXPECT_FALSE(fade->FadeOut(1));
    fade->FadeIn(0, [&] { ++calls; });
    Advance(0.5f);
    EXPECT_NEAR(OpacityOf(fade), 0.5, 0.05);
    Advance(0.6f);
    EXPECT_TRUE(fade->FadeOut(0.2f, [&] { ++calls; }));
    EXPECT_FALSE(fade->FadeOut(0.2f));
    Advance(0.3f);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(Sees(fade));
}

}  // namespace
}  // namespace tyrsk
