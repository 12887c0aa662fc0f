#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Network/SentRequests.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerRouter.h"
#include "support/engine/EngineTest.h"

namespace engine {
namespace {

class DriverTest : public support::EngineTest {};

TEST_F(DriverTest, RefusesWhatAPlayerCouldNotDo) {
    Show(R"(<Box>
              <Column anchor="left">
                <Button text="甲" interactable="false"/> <Button text="乙" active="false"/>
              </Column>
              <Button text="丙" anchor="center"/> <Panel name="lid" anchor="center" size="200 200"/>
              <Button text="丁" anchor="right" offset="500 0"/>
            </Box>)");
    const std::pair<const char*, const char*> cases[] = {
        {"甲", "is disabled"}, {"乙", "is not shown"}, {"丙", "/lid"}, {"丁", "is off the screen"}};
    for (const auto& c : cases) {
        EXPECT_THAT([&] { Click(c.first); },
                    testing::ThrowsMessage<support::DriverError>(testing::HasSubstr(c.second)));
    }
    EXPECT_THROW(WaitFor("乙", 0.1f), support::DriverError);
}

TEST_F(DriverTest, PrefersAControlToATitleAndScrollsToTheControl) {
    Show(R"(<Window name="Shop" title="买">
              <Button text="买" name="buy"/>
              <ScrollView grow="1"><Column><Button repeat="40" name="row$i" text="$i/40"/></Column></ScrollView>
            </Window>)");
    std::string clicked;
    for (const char* name : {"buy", "row30"})
        Get<Button>(name)->onClick.Add(nullptr, [&clicked, name] { clicked += name; });
    Click("买");
    Click("Shop/30/40");
    EXPECT_EQ(clicked, "buyrow30");
}

TEST_F(DriverTest, ClicksAgainWhenALateReplyIsDue) {
    Show(R"(<Button name="buy"/>)");
    int clicks = 0;
    Get<Button>("buy")->onClick.Add(nullptr, [&] {
        ++clicks;
        SentRequests::Instance().Add();
    });
    PointerRouter::Instance().SetReplySeconds(60);
    Click("buy");
    Click("buy");
    EXPECT_EQ(clicks, 2);
}

}  // namespace
}  // namespace engine
