/*
 * Feeds texts to StringConfig and reads them back by key. Loads add up: a later file replaces
 * equal keys and keeps the others, while the loading tips follow a rule of their own. Keys that
 * are not found are collected until TakeMissingKeys empties the list.
 */
#include "gameConfigs/StringConfig.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"

namespace tyrsk {
namespace {

TEST(StringConfig, LinesSplitAtTheFirstColonAndNothingIsTrimmed) {
    // Lines may end in \r\n, \n or a lone \r. The backslash followed by n inside the value is two
    // characters and stays so, and a line without a colon is skipped.
    StringConfig::LoadFromFile(
        "\xEF\xBB\xBF"
        "first:old\r\ntime:12:30\r a : b\\n\n\ncomment\n:no key\nempty:\nfirst:新");

    EXPECT_EQ(StringConfig::GetValue("first"), "新");
    EXPECT_EQ(StringConfig::GetValue("time"), "12:30");
    EXPECT_EQ(StringConfig::GetValue(" a "), " b\\n");
    EXPECT_EQ(StringConfig::GetValue(""), "no key");
    EXPECT_EQ(StringConfig::GetValue("empty"), "");
    EXPECT_FALSE(StringConfig::Contains("comment"));
    // The byte order mark must not become part of the first key.
    EXPECT_FALSE(
        StringConfig::Contains("\xEF\xBB\xBF"
                               "first"));
}

TEST(StringConfig, AMissingKeyIsReturnedAsItsTextAndRecorded) {
    StringConfig::LoadFromFile("E_Stall_7:卖出{1}个{0}\ngone:soon");
    StringConfig::SetValue("gone", std::nullopt);

    EXPECT_EQ(StringConfig::GetFormatValueById("E_Stall", 7, "灵草", 3), "卖出3个灵草");
    // The text needs two arguments, for {0} and {1}, so one is not enough.
    EXPECT_THROW(StringConfig::GetFormatValue("E_Stall_7", 1), zevrin::FormatError);
    EXPECT_EQ(StringConfig::GetValue("E_Stall", -8), "E_Stall_-8");
    // The key was removed above, so its name is returned even though an argument was passed.
    EXPECT_EQ(StringConfig::GetFormatValue("gone", 1), "gone");
    EXPECT_THAT(StringConfig::TakeMissingKeys(), testing::ElementsAre("E_Stall_-8", "gone"));
    EXPECT_THAT(StringConfig::TakeMissingKeys(), testing::IsEmpty());
}

TEST(StringConfig, LoadingTipsComeFromTheLastNonEmptyFile) {
    const auto drawn = [] {
        std::set<std::string> tips;
        // If both tips are equally likely, 100 draws miss one of them with a negligible chance.
        // The set also gives the results a fixed order.
        for (int i = 0; i < 100; ++i) tips.insert(StringConfig::RandomLoadingTip());
        return tips;
    };
    EXPECT_THAT(drawn(), testing::ElementsAre(""));

    StringConfig::LoadFromFile("LoadingTip_1:a\nLoadingTip_2:b\nloadingTip_3:x");
    // A file without any tip leaves the earlier tips in place.
    StringConfig::LoadFromFile(" \r\n");
    EXPECT_THAT(drawn(), testing::ElementsAre("a", "b"));

    StringConfig::LoadFromFile("LoadingTip_9:c");
    EXPECT_THAT(drawn(), testing::ElementsAre("c"));
    // Only the choice of tips was replaced; the old text can still be found by its key.
    EXPECT_EQ(StringConfig::GetValue("LoadingTip_1"), "a");
}

}  // namespace
}  // namespace tyrsk
