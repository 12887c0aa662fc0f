#include <string>
#include <vector>

#include "engine/input/Input.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "engine/ui/HitTest.h"
#include "gameBase/archives/ABConfigPath.h"
#include "gameBase/archives/ABManager.h"
#include "gameCore/ui/GameQuickKeyManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/GameViewManager.h"
#include "support/core/LogCapture.h"
#include "support/engine/EngineTest.h"
#include "support/game/RecordingHotFix.h"
#include "support/pack/TestContent.h"

namespace tyrsk {

/// Records the calls of its virtual functions. Refuses to open with the parameter "no", and fails with "broken".
/// Handles the event "any" and the event with its own name.
class NotingView : public GameView {
public:
    using GameView::RedrawSoon;
    void Redraw() override { notes += "drawn "; }
    bool OnBeforeOpen(const Any& param) override {
        notes += "before(" + param.ToString() + ") ";
        failsToOpen = param == Any("broken");
        return param != Any("no");
    }
    bool OnViewEvent(const std::string& eventType, const Any&) override {
        notes += eventType + " ";
        return eventType == "any" || eventType == GetNode()->Name();
    }
    void OnOpend() override {
        if (failsToOpen) throw Error("broken");
        Note("opened ");
    }
    void OnClosed() override { Note("closed "); }
    std::string TakeNotes() { return std::exchange(notes, ""); }

    bool isBroken = false;

private:
    void Note(const char* note) {
        if (isBroken) throw Error("broken");
        notes += note;
    }

    std::string notes;
    bool failsToOpen = false;
};

COMPONENT(NotingView, GameView) {}

namespace {

constexpr char kRoot[] = R"(
<Canvas component="GameUI" staticCanvas="hud" sceneCanvas="hud" mainUINode="hud" uiModeNormal="hud"
        uiModeBuild="hud">
  <Canvas name="hud" anchor="fill"/>
  <Box name="views" bind="viewManager" component="GameViewManager" viewRoot="views">
    <Window name="A" component="NotingView" zDepthSize="100" active="false"/>
    <Window name="B" component="NotingView" zDepthSize="50" offset="100 0" active="false"/>
    <Window name="C" component="NotingView" zDepthSize="20" offset="200 0" enableUseEcsape="false" active="false"/>
  </Box>
  <Box bind="confirmBoxManager" component="GameConfirmBoxManager" active="false"/>
</Canvas>)";

class ViewsTest : public support::EngineTest {
protected:
    ViewsTest() {
        content.Write("layouts/test/LoadedView.xml", R"(<Window component="NotingView" title="远方"/>)");
        content.Write("layouts/test/NoView.xml", "<Box/>");
        content.Install();
        LayoutLibrary::Instance().AddFolder(support::SourcePath("content"));
        ABConfigPath::InitGlobalInstance("windows", "windows", downloads.Path());
        ABManager::InitGlobalInstance(ABConfigPath::Instance(), false);
        ABManager::Instance().TryUseBuiltInManifest();
        HotFix::SetHotFixCreator([bridge = Ref(&hotFix)] { return bridge; });
        GameUI::CreateInstance(LayoutTemplate("root", kRoot));
        Step();
    }

    static GameUI& Ui() { return *GameUI::Instance(); }
    static GameViewManager& Views() { return *Ui().viewManager; }
    static NotingView& View(const char* name) { return *Ref(Ui().FindView<NotingView>(name)); }
    void Finish() { Advance(0.4f); }
    void OpenAll(std::initializer_list<const char*> names) {
        for (const char* name : names) Ui().OpenView(name);
        Finish();
    }

    support::TestContent content;
    support::TempFolder downloads;
    support::RecordingHotFix hotFix;
};

TEST_F(ViewsTest, AViewIsLoadedOnceAndTheFirstRequestOpensIt) {
    EXPECT_EQ(Ui().FindView("LoadedView"), nullptr);
    Ui().OpenView("loadedview:a:b");
    Ui().OpenView("loadedview", 2);
    Finish();
    EXPECT_EQ(Views().viewRoot->ChildCount(), 4);
    EXPECT_EQ(View("LOADEDVIEW").GetNode()->Name(), "LoadedView");
    EXPECT_EQ(View("LoadedView").TakeNotes(), "before(a:b) opened ");

    Click("LoadedView/btnClose");
    EXPECT_EQ(View("LoadedView").TakeNotes(), "closed ");
    EXPECT_TRUE(Ui().IsViewOpened("LoadedView")) << "until the animation ends";
    Finish();
    EXPECT_FALSE(Sees("远方"));
}

TEST_F(ViewsTest, AFailingViewDoesNotStopItsCaller) {
    LogCapture log;
    log.ExpectError("Error: broken (in B)");
    View("B").isBroken = true;
    OpenAll({"A", "B"});
    Views().BeforeGameSceneChangedCloseAll(false);
    EXPECT_EQ(View("A").TakeNotes(), "before() opened closed ");
}

TEST_F(ViewsTest, AViewThatFailsWhileItOpensIsClosed) {
    LogCapture log;
    log.ExpectError("Error: broken (in LoadedView)");
    for (const char* opening : {"first", "second"}) {
        OpenAll({"LoadedView:broken"});
        EXPECT_FALSE(Sees("远方")) << opening;
        EXPECT_EQ(View("LoadedView").TakeNotes(), "before(broken) closed ") << opening;
    }
}

TEST_F(ViewsTest, RedrawsAChangedViewOnceInAFrameAndNeverWhileHidden) {
    OpenAll({"A", "B"});
    for (const char* name : {"A", "B"}) {
        View(name).TakeNotes();
        for (int change = 0; change < 3; ++change) View(name).RedrawSoon();
    }
    View("B").SetActive(false);
    Step(2);
    EXPECT_EQ(View("A").TakeNotes(), "drawn ");
    EXPECT_EQ(View("B").TakeNotes(), "");
}

TEST_F(ViewsTest, LogsBrokenLayoutsUnknownViewsAndASecondRoot) {
    LogCapture log;
    OpenAll({"NoView"});
    EXPECT_TRUE(log.TakeError("has no GameView"));
    EXPECT_EQ(Views().viewRoot->ChildCount(), 3);
    Ui().CloseView("Missing");
    EXPECT_EQ(log.Count(LogLevel::Warn, "can't find view [Missing]"), 1);
    GameUI::CreateInstance(LayoutTemplate("root", kRoot));
    EXPECT_TRUE(log.TakeError("Instance Existed!"));
}

TEST_F(ViewsTest, AClosingViewClosesOnceAndCanBeReopened) {
    OpenAll({"A"});
    View("A").TakeNotes();
    View("A").Close();
    Advance(0.1f);
    View("A").Close();
    Ui().OpenOrCloseView("A");
    Finish();
    EXPECT_EQ(View("A").TakeNotes(), "closed before() opened ");
    EXPECT_TRUE(View("A").IsOpened());

    View("A").Close();
    Advance(0.1f);
    Ui().BeforeGameSceneChanged(0);
    EXPECT_EQ(View("A").TakeNotes(), "closed ");
    EXPECT_FALSE(View("A").IsOpened());
    EXPECT_EQ(View("A").GetNode()->LocalScale(), Vec3(1));
}

TEST_F(ViewsTest, ARefusedOpeningHidesTheViewWithoutOnClosed) {
    Ui().OpenView("A:no");
    EXPECT_FALSE(View("A").IsOpened());
    OpenAll({"A"});
    EXPECT_TRUE(View("A").IsOpened());
    OpenAll({"A:no"});
    EXPECT_FALSE(View("A").IsOpened());
    EXPECT_EQ(View("A").TakeNotes(), "before(no) before() opened before(no) ");
}

TEST_F(ViewsTest, AViewThatRefusesItsFirstOpeningStaysInvisible) {
    Ui().OpenView("LoadedView:no");
    for (int frame = 0; frame < 20; ++frame) {
        Step();
        EXPECT_FALSE(Sees("LoadedView"));
    }
    OpenAll({"LoadedView"});
    EXPECT_TRUE(Sees("远方"));
    EXPECT_EQ(View("LoadedView").TakeNotes(), "before(no) before() opened ");
}

TEST_F(ViewsTest, AnimationsStartOutsideAndEndAtRest) {
    using enum GameViewAnimate;
    const struct {
        GameViewAnimate type;
        Vec2 entry;
        float scale;
    } cases[] = {{RollHIn, {1280, 0}, 1}, {RollHOut, {-1280, 0}, 1}, {RollVIn, {0, -720}, 1},
                 {RollVOut, {0, 720}, 1}, {ScaleIn, {0, 0}, 0},      {ScaleOut, {0, 0}, 4}};
    Node* node = View("A").GetNode();
    for (const auto& [type, entry, scale] : cases) {
        SCOPED_TRACE(int(type));
        View("A").animateType = type;
        Ui().OpenView("A");
        EXPECT_EQ(Vec2(node->LocalPosition()), entry);
        EXPECT_EQ(node->LocalScale(), Vec3(scale));
        Finish();
        EXPECT_EQ(PointOf("A/frame"), Vec2(640, 360));

        View("A").Close();
        Advance(0.15f);
        EXPECT_TRUE(glm::dot(Vec2(node->LocalPosition()), entry) < 0 || node->LocalScale().x != 1);
        Finish();
        EXPECT_FALSE(node->IsActive());
        EXPECT_EQ(Vec2(node->LocalPosition()), Vec2(0));
        EXPECT_EQ(node->LocalScale(), Vec3(1));
    }
}

TEST_F(ViewsTest, ViewsAreStackedInTheOrderOfOpening) {
    EXPECT_FALSE(Views().IsHasOpenedView());
    OpenAll({"C", "B", "A"});
    EXPECT_EQ(Views().GetTop(), &View("A"));
    EXPECT_EQ(View("A").GetNode()->LocalPosition().z, 0);
    EXPECT_EQ(View("B").GetNode()->LocalPosition().z, 100);
    EXPECT_EQ(View("C").GetNode()->LocalPosition().z, 150);

    View("B").TakeNotes();
    EXPECT_TRUE(Views().SendViewEvent("any"));
    EXPECT_TRUE(Views().SendViewEvent("C"));
    EXPECT_FALSE(Views().SendViewEvent("none"));
    EXPECT_EQ(View("B").TakeNotes(), "C none ");

    Views().CloseTop(2);
    Finish();
    EXPECT_EQ(Views().GetTop(), &View("C"));
    Views().CloseAll();
    Finish();
    EXPECT_FALSE(Views().IsHasOpenedView());
}

TEST_F(ViewsTest, TheKeysThatCloseAViewReachTheTopView) {
    OpenAll({"A", "LoadedView"});
    Key(KeyCode::Escape);
    EXPECT_FALSE(View("A").IsClosing());
    Key(KeyCode::Escape);  // while LoadedView is still closing
    Finish();
    EXPECT_FALSE(Views().IsHasOpenedView());

    OpenAll({"A", "LoadedView"});
    Views().CloseView("A");
    Finish();
    Views().OpenOrCloseView("A");
    Key(KeyCode::Escape);
    Finish();
    EXPECT_EQ(Views().GetTop(), &View("LoadedView"));
    Ui().OpenView("A");
    Finish();
    Ui().OpenView("A", "no");  // It refuses to open, so it is closing.
    Key(KeyCode::Escape);
    EXPECT_TRUE(View("LoadedView").IsClosing());
    Finish();

    OpenAll({"C"});
    Key(KeyCode::Escape);
    EXPECT_FALSE(View("C").IsClosing());

    OpenAll({"A"});
    Press("A/frame");
    Key(KeyCode::Escape);
    EXPECT_FALSE(View("A").IsClosing()) << "not while the left button is held";
    Release();
    Input::FeedPointerDown({5, 5}, MouseButton::Right);
    Step();
    EXPECT_TRUE(View("A").IsClosing());
}

TEST_F(ViewsTest, EachPressOfEscapeClosesOneView) {
    for (const float interval : {0.33f, 0.2f, 0.1f}) {
        OpenAll({"A", "B", "LoadedView"});
        for (int press = 0; press < 3; ++press) {
            PressKey(KeyCode::Escape);
            Advance(interval - 2 * kFrame);
        }
        Finish();
        EXPECT_FALSE(Views().IsHasOpenedView()) << interval;
    }
}

TEST_F(ViewsTest, AClosingViewTakesNoMoreClicks) {
    OpenAll({"A"});
    const Vec2 button = PointOf("A/btnClose");
    Click(button);
    EXPECT_TRUE(View("A").IsClosing());
    EXPECT_FALSE(HitTest(button));
    OpenAll({"A"});
    EXPECT_TRUE(HitTest(button));
}

TEST_F(ViewsTest, GlobalKeysComeBeforeThoseOfTheView) {
    std::string heard;
    const auto key = [&](const std::string& mark) {
        QuickKey entry;
        entry.name = "menu";
        entry.keys = {KeyCode::Escape};
        entry.onkeyDown.Add(nullptr, [&heard, mark] { heard += mark + "down "; });
        entry.onkeyHold.Add(nullptr, [&heard, mark] { heard += mark + "hold "; });
        entry.onkeyUp.Add(nullptr, [&heard, mark] { heard += mark + "up "; });
        return entry;
    };
    auto* global = Node::Create("keys")->Add<GlobalKeyCodeItem>();
    global->AddKey(key("replaced "), false);
    global->AddKey(key(""), true);
    global->AddKey(key("ignored "), false);
    GameQuickKeyManager::Instance()->PushView(global);

    OpenAll({"A"});
    Input::FeedKeyDown(KeyCode::Escape);
    Step(2);
    Input::FeedKeyUp(KeyCode::Escape);
    Step(2);
    EXPECT_EQ(heard, "down hold hold up ");
    EXPECT_FALSE(View("A").IsClosing());

    GameQuickKeyManager::Instance()->RemoveView(global);
    Key(KeyCode::Escape);
    EXPECT_TRUE(View("A").IsClosing());
}

TEST_F(ViewsTest, DestroyingTheRootEndsItsLoadsAndKeys) {
    OpenAll({"A"});
    Ui().OpenView("LoadedView");
    GameUI::DestoryInstance();
    EXPECT_FALSE(GameUI::Instance());
    Key(KeyCode::Escape);
    GameUI::CreateInstance(LayoutTemplate("root", kRoot));
    Finish();
    EXPECT_EQ(Ui().FindView("LoadedView"), nullptr);
}

}  // namespace
}  // namespace tyrsk
