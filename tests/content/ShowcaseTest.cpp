#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Display.h"
#include "engine/render/Screen.h"
#include "engine/ui/Label.h"
#include "support/engine/EngineTest.h"
#include "support/pack/TestContent.h"

namespace engine {
namespace {

using support::SourcePath;
using testing::IsEmpty;

/// Shows every widget in the theme, and saves pictures in build/gallery for people to look at.
class ShowcaseTest : public support::EngineTest {
protected:
    ShowcaseTest() {
        for (const char* path : {"drawings", "theme.xml", "theme", "layouts/shared"}) content.CopyFromProject(path);
        content.CopyFrom(SourcePath("tests/content/widgets"));
        content.Install();
    }

    void Open(const std::string& name) {
        Show(R"(<Panel color="#789c68" bottomColor="#5c8566"/>)");
        Assets::Find<LayoutTemplate>("ui/" + name)->Instantiate(Stage());
        Step();
    }

    support::TestContent content;
};

TEST_F(ShowcaseTest, AWindowOfEveryWidget) {
    Open("Widgets");
    const Color lit = Get<Label>("全部")->GetColor();
    Click("材料");
    EXPECT_EQ(Get<Label>("材料")->GetColor(), lit);
    EXPECT_NE(Get<Label>("全部")->GetColor(), lit);
    Click("全部");
    Fill("name", "林清玄");

    EXPECT_THAT(OverflowingLabels(), IsEmpty());
    EXPECT_LE(Display::Instance().BuildFrame().DrawCallCount(), 4u);
    SavePicture("widgets");
}

TEST_F(ShowcaseTest, ADialogAboveTheHudOnAHighResolutionScreen) {
    Screen::SetResolution(1920, 1080);
    Open("Overlays");
    Fill("notice", "今晚戌时于青云山集合，共讨狼王。诸位道友请备足丹药，勿要迟到。\nBring your own sword.");
    Click("term");

    EXPECT_TRUE(Sees("三十日"));
    EXPECT_THAT(OverflowingLabels(), IsEmpty());
    SavePicture("widgets-dialog");
}

}  // namespace
}  // namespace engine
