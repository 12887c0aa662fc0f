/*
 * Covers the two ways to change the game's settings: LoadConfig, which merges a JSON text into the
 * existing object, and Set, which converts one text to the type of the named field. Set returns
 * nullopt on success and a message otherwise.
 */
#include "gameConfigs/GAMECFG.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace tyrsk {
namespace {

TEST(GAMECFG, ALoadKeepsTheFieldsThatTheFileDoesNotName) {
    GAMECFG& cfg = GAMECFG::Instance();
    cfg.Set("teamMemberMaxNum", "12");
    cfg.LoadConfig(R"({"trade_tax": 8, "defaultProfSexType": [1]})");
    // An empty text is accepted and changes nothing.
    cfg.LoadConfig("");

    EXPECT_EQ(cfg.trade_tax, 8);
    // A list is replaced as a whole, not extended.
    EXPECT_THAT(cfg.defaultProfSexType, testing::ElementsAre(1));
    EXPECT_EQ(cfg.teamMemberMaxNum, 12);
    EXPECT_EQ(cfg.stallGridNum, 50);
}

TEST(GAMECFG, SetConvertsToTheFieldsType) {
    GAMECFG cfg;
    EXPECT_EQ(cfg.Set("trade_tax", " +7 "), std::nullopt);
    EXPECT_EQ(cfg.Set("skill_gcd", "-2.5e-1"), std::nullopt);
    EXPECT_EQ(cfg.Set("enableQuest", "FALSE"), std::nullopt);
    // Spaces around a number are ignored, but a text field keeps its value exactly as given.
    EXPECT_EQ(cfg.Set("autoFightSkills", " 1-2"), std::nullopt);

    EXPECT_EQ(cfg.trade_tax, 7);
    EXPECT_EQ(cfg.skill_gcd, -0.25f);
    EXPECT_FALSE(cfg.enableQuest);
    EXPECT_EQ(cfg.autoFightSkills, " 1-2");
}

TEST(GAMECFG, SetReportsUnknownNamesAndWrongValues) {
    GAMECFG cfg;
    EXPECT_EQ(cfg.Set("Trade_tax", "1"), "未找到变量[Trade_tax]");
    // A missing value and an empty text have different messages; the empty text is among the cases
    // below.
    EXPECT_EQ(cfg.Set("trade_tax", std::nullopt), "值类型错误[]");

    // Nothing is rounded or cut to fit: 1.5 is no integer, and 2147483648 is one more than a
    // 32-bit integer can hold.
    const std::pair<std::string, std::string> unconvertible[] = {
        {"trade_tax", "abc"}, {"trade_tax", "1.5"}, {"trade_tax", "2147483648"}, {"trade_tax", ""},
        {"skill_gcd", "1x"},  {"enableQuest", "1"}, {"showPercentAtt", "[1]"},
    };
    for (const auto& [name, text] : unconvertible)
        EXPECT_EQ(cfg.Set(name, text), "转换错误[" + name + "]->[" + text + "]");
    EXPECT_EQ(cfg.trade_tax, 5);
}

}  // namespace
}  // namespace tyrsk
