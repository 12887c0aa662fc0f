#include "engine/ui/PointerRouter.h"

#include "Zevrin.CoreModule/Network/SentRequests.h"
#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Engine.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/Label.h"
#include "support/engine/EngineTest.h"

namespace engine {
namespace {

class PressProbe : public Component, public PressHandler, public ClickHandler {
public:
    void OnPointerDown(const PointerEvent&) override { heard += "down "; }
    void OnPointerUp(const PointerEvent&) override { heard += "up "; }
    void OnPointerClick(const PointerEvent& event) override {
        heard += "click" + std::to_string(event.clickCount) + " ";
        if (orders) SentRequests::Instance().Add();
    }
    bool AllowsQuickRepeat() const override { return quick; }
    std::string Take() { return std::exchange(heard, {}); }

    bool orders = false;
    bool quick = false;
    std::string heard;
};
COMPONENT(PressProbe, Component) {
    FIELD(orders, quick);
}

class DragProbe : public PressProbe, public DragHandler {
    void OnBeginDrag(const PointerEvent&) override { heard += "begin "; }
    void OnDrag(const PointerEvent&) override { heard += "drag "; }
    void OnEndDrag(const PointerEvent&) override { heard += "end "; }
};
COMPONENT(DragProbe, PressProbe) {}

class HoverProbe : public PressProbe, public HoverHandler {
    void OnPointerEnter(const PointerEvent&) override { heard += "enter "; }
    void OnPointerExit(const PointerEvent&) override { heard += "exit "; }
};
COMPONENT(HoverProbe, PressProbe) {}

constexpr Vec2 kCenter{640, 360};

class PointerRouterTest : public support::EngineTest {
protected:
    void Down(Vec2 at, int pointer = kMousePointer) { Feed(InputEvent::Type::PointerDown, at, pointer); }
    void Move(Vec2 at, int pointer = kMousePointer) { Feed(InputEvent::Type::PointerMove, at, pointer); }
    void Up(Vec2 at, int pointer = kMousePointer) { Feed(InputEvent::Type::PointerUp, at, pointer); }
    void Tap(Vec2 at) {
        Down(at);
        Up(at);
    }
    std::string Heard(const char* name) { return Get<PressProbe>(name)->Take(); }
    static std::string Hits(Vec2 at) {
        std::vector<Node*> hits;
        HitTestAll(at, hits);
        std::string names;
        for (const Node* hit : hits) names += hit->Name() + " ";
        return names;
    }

    /// Shows a layout, and waits until the player has had time to see it.
    Node* ShowOld(std::string_view layout) {
        Node* root = Show(layout);
        Advance(1);
        return root;
    }

private:
    void Feed(InputEvent::Type type, Vec2 at, int pointer) {
        Input::Feed({.type = type, .pointer = pointer, .position = at});
        Step();
    }
};

TEST_F(PointerRouterTest, AClickNeedsPressAndReleaseOnTheSameHandler) {
    ShowOld(R"(<Box name="it" size="100 100" component="PressProbe"><Panel size="20 20"/></Box>)");
    Down(kCenter);
    Up(kCenter + 40.0f);
    Advance(1);
    Tap(kCenter);
    EXPECT_EQ(Heard("it"), "down up click1 down up click1 ");

    Advance(1);
    Down(kCenter);
    Up({0, 0});
    Input::FeedPointerDown(kCenter, MouseButton::Right);
    Input::FeedPointerUp(kCenter, MouseButton::Right);
    Advance(1);
    Down(kCenter);
    Input::FeedFocusLost();
    Step();
    EXPECT_EQ(Heard("it"), "down up down up ");
}

TEST_F(PointerRouterTest, ADoubleClickSendsAnOrderOnlyOnceButOtherControlsTakeEveryPress) {
    Show(R"(<Row><Box name="plain" size="100 100" component="PressProbe"/>
                 <Box name="order" size="100 100" component="PressProbe" orders="true"/>
                 <Box name="quick" size="100 100" component="PressProbe" orders="true" quick="true"/></Row>)");
    Mash("plain", 4, 0.1f);
    Mash("order", 4, 0.25f);
    Mash("quick", 4, 0.1f);
    EXPECT_EQ(Heard("plain"), "down up click1 down up click2 down up click3 down up click4 ");
    EXPECT_EQ(Heard("order"), "down up click1 down up click1 ") << "a refused press delays no other";
    EXPECT_EQ(Heard("quick"), "down up click1 down up click2 down up click3 down up click4 ");
}

TEST_F(PointerRouterTest, OnASlowLineAnOrderIsAcceptedAgainWhenItsReplyIsDue) {
    ShowOld(R"(<Row><Box name="plain" size="100 100" component="PressProbe"/>
                    <Box name="order" size="100 100" component="PressProbe" orders="true"/>
                    <Box name="quick" size="100 100" component="PressProbe" orders="true" quick="true"/></Row>)");
    const auto acceptsAfter = [&](
                                  const char* name, float seconds, const std::function<void()>& meanwhile = [] {}) {
        Advance(3);
        const Vec2 place = PointOf(name);
        Tap(place);
        meanwhile();
        Advance(seconds);
        Heard(name);
        Tap(place);
        return Heard(name) != "";
    };
    PointerRouter::Instance().SetReplySeconds(1);
    EXPECT_FALSE(acceptsAfter("order", 0.8f));
    EXPECT_TRUE(acceptsAfter("order", 1.1f));
    EXPECT_TRUE(acceptsAfter("plain", 0.1f));
    EXPECT_TRUE(acceptsAfter("quick", 0.1f));
    EXPECT_TRUE(acceptsAfter("order", 0.1f, [&] { Tap(PointOf("plain")); })) << "the player goes to and fro";
    EXPECT_TRUE(acceptsAfter("order", 0.4f, [&] { PressKey(KeyCode::Escape); })) << "the key has closed a window";
    EXPECT_FALSE(acceptsAfter("order", 0.1f, [&] { PressKey(KeyCode::Escape); })) << "within a double click";
    EXPECT_TRUE(acceptsAfter("order", 0.4f, [&] { Input::FeedText("好"); })) << "the player sends another chat line";
    EXPECT_TRUE(acceptsAfter("order", 0.4f, [&] { PointerRouter::Instance().MarkNew(Find("order")); }))
        << "a list has reused the row";

    Advance(3);
    Down(PointOf("order"), 1);
    Tap(PointOf("plain"));
    Up(PointOf("order"), 1);
    Advance(0.4f);
    Heard("plain");
    Tap(PointOf("plain"));
    EXPECT_NE(Heard("plain"), "") << "another finger has sent the order";

    PointerRouter::Instance().SetReplySeconds(60);
    EXPECT_FALSE(acceptsAfter("order", 1.8f));
    EXPECT_TRUE(acceptsAfter("order", 2.1f));
}

TEST_F(PointerRouterTest, ANewControlUnderThePointerIgnoresPressesAtFirst) {
    Show(R"(<Box name="window" size="300 300" component="PressProbe">
              <Box name="question" size="100 100" component="PressProbe" active="false"/></Box>)");
    auto* window = Get<PressProbe>("window");
    auto* question = window->GetNode()->Child(0)->Get<PressProbe>();
    const struct {
        const char* what;
        std::function<void()> change;
        PressProbe* target;
    } changes[] = {
        {"it comes up", [&] { question->SetActive(true); }, question},
        {"it stands for something else", [&] { PointerRouter::Instance().MarkNew(question->GetNode()); }, question},
        {"it lay beneath another", [&] { question->SetActive(false); }, window},
    };
    for (const auto& [what, change, target] : changes) {
        SCOPED_TRACE(what);
        Click(kCenter);
        change();
        target->Take();
        Engine::Instance().Step(1);  // The player sees the previous frame until this one has ended.
        for (int press = 0; press < 3; ++press) {
            Tap(kCenter + 5.0f);
            Advance(0.05f);
        }
        EXPECT_EQ(target->Take(), "");
        Advance(0.1f);
        Tap(kCenter);
        EXPECT_EQ(target->Take(), "down up click1 ") << "what was refused delays nothing";
    }
}

TEST_F(PointerRouterTest, AButtonCountsAsNewWhenItsWordsChangeButNotItsNumbers) {
    Button* button = Get<Button>(ShowOld(R"(<Button text="申请"/>)"));
    int clicks = 0;
    button->onClick.Add(nullptr, [&] { ++clicks; });
    const struct {
        const char* caption;
        int clicks;
    } captions[] = {{"申请(2)", 1}, {"申请(1)", 2}, {"撤回", 2}};
    for (const auto& [caption, expected] : captions) {
        Advance(1);
        button->GetNode()->FindInChildren<Label>()->SetText(caption);
        Step();
        Tap(kCenter);
        EXPECT_EQ(clicks, expected) << caption;
    }
}

TEST_F(PointerRouterTest, AReleaseDoesNotClickARowThatHasBeenReplaced) {
    Node* row = ShowOld(R"(<Box name="row" component="PressProbe"/>)");
    Down(kCenter);
    PointerRouter::Instance().MarkNew(row);
    Advance(1);
    Up(kCenter);
    EXPECT_EQ(Heard("row"), "down up ");
}

TEST_F(PointerRouterTest, ADragTakesThePressFromTheChild) {
    ShowOld(
        R"(<Box name="list" size="400 400" component="DragProbe"><Box name="row" size="200 200" component="PressProbe"/></Box>)");
    Down(kCenter);
    Move(kCenter + 3.0f);
    EXPECT_EQ(Heard("list"), "");
    Move(kCenter + 30.0f);
    EXPECT_EQ(Heard("row"), "down up ");
    Up(kCenter + 30.0f);
    EXPECT_EQ(Heard("list"), "begin drag end ");
    EXPECT_EQ(Heard("row"), "");
}

TEST_F(PointerRouterTest, FingersAreIndependent) {
    ShowOld(
        R"(<Row><Box name="stick" grow="1" component="DragProbe"/><Box name="skill" grow="1" component="HoverProbe"/></Row>)");
    Down({100, 100}, 0);
    Move({200, 100}, 0);
    Down({1000, 100}, 1);
    Up({1000, 100}, 1);
    EXPECT_TRUE(PointerRouter::Instance().IsOverUi(1));
    Up({200, 100}, 0);
    EXPECT_FALSE(PointerRouter::Instance().IsOverUi(1));
    EXPECT_EQ(Heard("stick"), "down begin drag up end ");
    EXPECT_EQ(Heard("skill"), "enter down up click1 exit ");
}

TEST_F(PointerRouterTest, AControlHiddenUnderThePointerIsReleased) {
    Node* it = ShowOld(R"(<Box size="100 100" component="HoverProbe"><Panel size="20 20"/></Box>)");
    Move(kCenter + 40.0f);
    Down(kCenter);
    it->SetActive(false);
    Step();
    Up(kCenter);
    EXPECT_EQ(it->Get<PressProbe>()->Take(), "enter down exit up ");
}

TEST_F(PointerRouterTest, AHandlerMayCloseOrDestroyItsWindow) {
    Node* window = ShowOld(R"(<Box><Pressable name="it" size="100 100" component="PressProbe"/></Box>)");
    PressProbe* sound = Get<PressProbe>("it");
    Button* button = Get<Button>("it");
    button->onClick.Add(nullptr, [window] { window->SetActive(false); });
    Tap(kCenter);
    EXPECT_EQ(sound->Take(), "down up click1 ");

    window->SetActive(true);
    button->onClick.Add(nullptr, [window] { window->Destroy(); });
    Advance(1);
    Tap(kCenter);
    Tap(kCenter);
    EXPECT_FALSE(PointerRouter::Instance().IsOverUi());
}

TEST_F(PointerRouterTest, TheHitListFollowsDrawingOrderShapesMasksAndGroups) {
    Show(R"(<Panel name="back">
              <Mask size="100 100"><Panel name="masked" size="300 300"/>
                <Canvas order="1"><Panel name="popup" size="120 120"/></Canvas></Mask>
              <Panel name="disc" size="100 100" radius="50"/>
              <Panel hitTarget="false"/><Box takesPointer="false"><Panel/></Box><Panel scale="0"/><Text text="字"/>
            </Panel>)");
    EXPECT_EQ(Hits(kCenter), "popup disc masked back ");
    EXPECT_EQ(Hits(kCenter + 45.0f), "popup masked back ");
    EXPECT_EQ(Hits(kCenter + 55.0f), "popup back ");
    EXPECT_EQ(Hits(kCenter + 100.0f), "back ");
}

}  // namespace
}  // namespace engine
