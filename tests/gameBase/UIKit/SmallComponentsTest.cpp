#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Clock.h"
#include "engine/anim/Animator.h"
#include "engine/anim/AnimatorController.h"
#include "engine/input/Input.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerRelay.h"
#include "gameBase/UIKit/AddTimesButton.h"
#include "gameBase/UIKit/ClickEventPermeate.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/Expandable.h"
#include "gameBase/UIKit/SelectableShow.h"
#include "gameBase/UIKit/ShowSwitches.h"
#include "gameBase/tools/EffectTime.h"
#include "support/engine/EngineTest.h"

namespace tyrsk {
namespace {

class SmallComponentsTest : public support::EngineTest {};

TEST_F(SmallComponentsTest, FormatsTimes) {
    using enum Countdown::TimeFormat;
    const std::pair<std::string, const char*> cases[] = {
        {Countdown::GetShowTimeText(360061, HMS), "100:01:01"},
        {Countdown::GetShowTimeText(3700, MS), "61:40"},
        {Countdown::GetShowTimeText(0, S), "00:00:00"},
        {Countdown::SecondsToDay(3599), "359天"},
        {Countdown::SecondsToDay(3600), "1年0天"},
        {Countdown::SecondsToDayBackup(3650), "1年0月5日"},
        {Countdown::SecondsToDayBackup(350), "1月5日"},
        {Countdown::SecondsToDayBackup(-350), "0日"},
        {Countdown::GetExistTime(395), "第2年2月6天"},
        {Countdown::GetExistTime(-1), ""},
        {Countdown::GetForceExistTime(3950), "第2年2月6日"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST_F(SmallComponentsTest, ACountdownRoundsUpRunsOnWhileHiddenAndFinishesOnce) {
    Node* label = Show(R"(<Text component="Countdown" format="S"/>)");
    Countdown& countdown = *label->Get<Countdown>();
    int finished = 0;
    countdown.onFinished = {nullptr, [&] { ++finished; }};
    countdown.SetLastTime(2.5f);
    Step();
    EXPECT_EQ(TextOf(label), "3");
    label->SetActive(false);
    Advance(2);
    label->SetActive(true);
    Advance(1.3f);
    EXPECT_EQ(TextOf(label), "1");
    EXPECT_EQ(countdown.lastTime(), 0);
    EXPECT_EQ(finished, 0);
    Advance(1);
    EXPECT_EQ(TextOf(label), "");
    EXPECT_EQ(finished, 1);
}

TEST_F(SmallComponentsTest, ShowsATimerAndTheFrameRate) {
    Show(
        R"(<Row><Text name="timer" component="CountTimer"/><Text name="fps" component="FPSInfo" bind="fpsLabel"/></Row>)");
    Get<CountTimer>("timer")->SetPassTime(3599.95f);
    Engine::Instance().Step(0.1f);
    EXPECT_EQ(TextOf(Stage()), "01:00:00|FPS:010");
    Engine::Instance().Step(0);
    EXPECT_EQ(TextOf("fps"), "FPS:999");
}

TEST_F(SmallComponentsTest, AHeldButtonRepeatsWithoutAClickOnRelease) {
    Node* button = Show(R"(<Button text="+" component="AddTimesButton"/>)");
    int fired = 0;
    button->Get<AddTimesButton>()->onAddOnceEvent.Add(nullptr, [&] { ++fired; });
    Click(button);
    EXPECT_EQ(std::exchange(fired, 0), 1);

    Press(button);
    Advance(0.75f);
    Release();
    Advance(1);
    EXPECT_EQ(std::exchange(fired, 0), 3);

    button->Get<Button>()->SetInteractable(false);
    Click(PointOf(button));
    EXPECT_EQ(fired, 0);
}

TEST_F(SmallComponentsTest, OpeningOneEntryShutsTheOthers) {
    Show(R"(<Column component="ExpandableContainer" width="200">
              <Column repeat="2" name="entry$i" component="ExpandableItem">
                <Text text="组$i" height="44"/>
                <Text text="内容$i" bind="expandItem" active="false"/>
              </Column>
            </Column>)");
    std::vector<bool> heard;
    Get<ExpandableItem>("entry0")->SetCallback({nullptr, [&](ExpandableItem*, bool open) { heard.push_back(open); }});
    Click("组0");
    Click("组1");
    EXPECT_EQ(TextOf(Stage()), "组0|组1|内容1");
    Click("组1");
    EXPECT_EQ(TextOf(Stage()), "组0|组1");
    EXPECT_THAT(heard, testing::ElementsAre(true, false));
}

TEST_F(SmallComponentsTest, SwitchesShowFoldAndColourTheirNodes) {
    Show(R"(<Column>
              <Column name="note" component="ChangeShowObject"><Button text="隐藏" onClick="ShowOrHide"/></Column>
              <Column name="fold" component="Animator FuncFoldNode">
                <Button text="折叠" onClick="OnFoldChangeClicked"/>
              </Column>
              <Panel name="mark" component="SelectableColor" SelectedColor="#FF0000" size="10 10"/>
            </Column>)");
    auto* note = Get<ChangeShowObject>("note");
    Click("隐藏");
    EXPECT_FALSE(note->GetNode()->IsActive());
    note->ShowOrHide();
    EXPECT_TRUE(note->GetNode()->IsActive());

    Get<Animator>("fold")->SetController(AnimatorController::Parse("param st\nlayer main\n  state open default\n", ""));
    for (const int folded : {1, 0}) {
        Click("折叠");
        EXPECT_EQ(Get<Animator>("fold")->GetInteger("st"), folded);
    }
    Get<SelectableColor>("mark")->SetSelected(true);
    EXPECT_EQ(Get<Graphic>("mark")->GetColor(), (Color{1, 0, 0, 1}));
    Get<SelectableColor>("mark")->SetSelected(false);
    EXPECT_EQ(Get<Graphic>("mark")->GetColor(), (Color{1, 1, 1, 1}));
}

TEST_F(SmallComponentsTest, AClockShowsTheTimeAtOnce) {
    Clock::Set({2024, 1, 1, 9, 5});
    Clock::SetZoneOffset({});
    Show(R"(<Text name="clock" component="ServerTimeLabel"/>)");
    Step();
    EXPECT_EQ(TextOf(Stage()), "09:05");
}

TEST_F(SmallComponentsTest, AnEffectsSpeedReachesItsAnimators) {
    Node* effect = Node::Create("effect");
    effect->Add<EffectTime>()->animators = {effect->Add<Animator>(), nullptr};
    effect->Get<EffectTime>()->SetPlaySpeed(2);
    EXPECT_EQ(effect->Get<Animator>()->speed, 2);
}

class ClickEventPermeateTest : public support::EngineTest {
protected:
    ClickEventPermeateTest() {
        Show(R"(<Box>
                  <Button name="left" anchor="left"/>
                  <Button name="right" anchor="right"/>
                  <Panel name="cover" component="ClickEventPermeate"/>
                </Box>)");
        for (const char* name : {"left", "right"}) {
            Get<Button>(name)->onClick.Add(nullptr, [this, name] { clicked += name; });
        }
    }

    void Allow(Node* target) { Get<ClickEventPermeate>("cover")->SetTarget(target); }

    std::string clicked;
};

TEST_F(ClickEventPermeateTest, PassesOneClickToTheTargetWhichMayAllowAnother) {
    Get<Button>("left")->onClick.Add(nullptr, [this] { Allow(Find("right")); });
    Allow(Find("left"));
    for (const char* name : {"right", "left", "left", "right", "right"}) Click(PointOf(name));
    EXPECT_EQ(clicked, "leftright");
}

TEST_F(ClickEventPermeateTest, APressThatSlidesOffOrJoinsAnotherFingerDoesNotClick) {
    Allow(Find("left"));
    Drag(PointOf("left"), PointOf("right"));
    Get<Button>("left")->OnPointerEnter({});
    EXPECT_FALSE(Get<Button>("left")->IsPressed());

    Input::FeedPointerDown(PointOf("right"), MouseButton::Left, 0);
    Input::FeedPointerDown(PointOf("left"), MouseButton::Left, 1);
    Step();
    Input::FeedPointerUp(PointOf("left"), MouseButton::Left, 1);
    Step();
    EXPECT_EQ(clicked, "");
}

TEST_F(ClickEventPermeateTest, ReachesATargetOnTheMapThroughThePointerRelayOfItsParent) {
    Node* roof = Find("left");
    roof->SetLayer(layers::kDefault);
    roof->Parent()->Add<PointerRelay>()->onClick.Add(nullptr, [this] { clicked += "building"; });
    Allow(roof);
    for (int i = 0; i < 2; ++i) Click(PointOf("left"));
    EXPECT_EQ(clicked, "building");
}

}  // namespace
}  // namespace tyrsk
