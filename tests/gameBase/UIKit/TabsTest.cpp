#include <gmock/gmock.h>

#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "gameBase/UIKit/TabView.h"
#include "support/engine/EngineTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;

class TabbedWindow : public Component {
public:
    void OnTab(TabView* strip) { heard.push_back(strip->SelectedIndex()); }
    void OnSwitch(bool on) { heard.push_back(on); }
    std::vector<int> heard;
};
COMPONENT(TabbedWindow, Component) {
    HANDLER(OnTab, OnSwitch);
}

constexpr const char* kWindow = R"(
    <Column component="TabbedWindow">
      <Tabs onChange="OnTab" defaultSelectIndex="1">
        <TabItem text="甲" page="first"/>
        <TabItem text="乙" page="second"/>
        <TabItem text="丙" interactable="false"/>
        <TabItem text="丁" page="second"/>
      </Tabs>
      <Text name="first" text="page one"/>
      <Text name="second" text="page two"/>
    </Column>)";

class TabsTest : public support::EngineTest {};

TEST_F(TabsTest, EveryClickOnATabShowsItsPageAndNotifiesTheListener) {
    Node* window = Show(kWindow);
    TabView* strip = Get<TabView>(window);
    EXPECT_TRUE(Sees("second") && !Sees("first"));
    Click("甲");
    Click("甲");
    Click(PointOf("丙"));
    EXPECT_TRUE(Sees("first") && !Sees("second"));
    EXPECT_EQ(FindAll("select"), std::vector{strip->GetTabItem(0)->GetNode()->Find("select")});
    Click("丁");
    EXPECT_TRUE(Sees("second")) << "two tabs share this page";

    strip->SetSelectedIndex(5);
    EXPECT_FALSE(Sees("first") || Sees("second") || Sees("select"));
    EXPECT_THAT(window->Get<TabbedWindow>()->heard, ElementsAre(1, 0, 0, 3, -1));
}

TEST_F(TabsTest, ATabSelectedDuringOpeningIsNotReplacedByTheDefault) {
    LayoutTemplate("test", kWindow).Instantiate(Stage())->FindInChildren<TabView>()->SetSelectedIndex(0);
    Step();
    EXPECT_TRUE(Sees("first") && !Sees("second"));
}

TEST_F(TabsTest, ASwitchNotifiesOfClicksButNotOfChangesByCode) {
    Node* window = Show(R"(<Box component="TabbedWindow"><Switch text="回收" on="true" onChange="OnSwitch"/></Box>)");
    auto* button = Get<SelectableButton>(window);
    Click("回收");
    EXPECT_FALSE(Sees("on"));
    button->SetSelected(false, true);
    button->SetSelected(true);
    EXPECT_TRUE(Sees("on"));
    EXPECT_FALSE(button->childShows[0]->Selected());
    EXPECT_THAT(window->Get<TabbedWindow>()->heard, ElementsAre(false));
}

}  // namespace
}  // namespace tyrsk
