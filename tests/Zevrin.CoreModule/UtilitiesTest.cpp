#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <sstream>

#include "Zevrin.CoreModule/MathTools.h"
#include "Zevrin.CoreModule/TextFormatter.h"
#include "Zevrin.CoreModule/TimeUtil.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "Zevrin.CoreModule/Utils.h"
#include "Zevrin.CoreModule/WordFilter.h"

namespace zevrin {
namespace {

TEST(TextFormatter, ReplacesKeysThatHaveAValue) {
    struct Provider : ITextFormatorProvider {
        std::optional<std::string> GetValue(const std::string& key) override {
            return key == "unknown" ? std::nullopt : std::optional(key == "none" ? "" : "12");
        }
    } provider;
    const std::pair<const char*, const char*> cases[] = {
        {"Level {lv}!", "Level 12!"}, {"{unknown}{lv}{none}", "{unknown}12"}, {"{}{a-b}{{境界}}{x", "{}{a-b}{12}{x"}};
    for (const auto& [text, filled] : cases) EXPECT_EQ(TextFormatter(text).Format(provider), filled);
}

TEST(WordFilter, MasksTheShortestWordAtEachPosition) {
    WordFilter filter;
    for (const char* word : {"abc", "ab", "xyz", "魔", "😀", ""}) filter.AddWord(word);
    const std::pair<const char*, const char*> cases[] = {
        {"<size=40>hi", "******40>hi"}, {"abcd", "**cd"},    {"aabab", "a****"},
        {"AB xyd xy", "AB xyd xy"},     {"心魔😀", "心***"}, {"", ""}};
    for (const auto& [text, masked] : cases) EXPECT_EQ(ToUtf8(filter.FilterToUnicode(text, u'*')), masked);
}

TEST(Utils, ReadsConnectStrings) {
    EXPECT_EQ(Utils::GetIPEndPoint("10.0.0.1:7000")->ToString(), "10.0.0.1:7000");
    EXPECT_EQ(Utils::GetIPEndPoint("::1:65535")->ToString(), "[::1]:65535");
    EXPECT_EQ(Utils::GetIPEndPoint("[::1]:0")->ToString(), "[::1]:0");
    for (const char* bad : {"10.0.0.1", "10.0.0.1:", "10.0.0.1:70000", "10.0.0.1:-1", "10.0.0.1:7x", "name:1"}) {
        EXPECT_FALSE(Utils::GetIPEndPoint(bad)) << bad;
    }
}

TEST(Utils, ReturnsOnlyValidAddresses) {
    EXPECT_EQ(Utils::ConvertIP(static_cast<int32_t>(0xC800007F)), "127.0.0.200");
    EXPECT_EQ(Utils::GetExternalNetworkIpAddress([] { return "v1.2 says 203.0.113.9."; }), "203.0.113.9");
    EXPECT_FALSE(Utils::GetExternalNetworkIpAddress([] { return "1.2.3"; }));
    EXPECT_EQ(Utils::GetLocalIP(false, "10.0.0.1"), "10.0.0.1");
    EXPECT_EQ(Utils::GetLocalIP(true, "10.0.0.1"), "");
    EXPECT_EQ(Utils::GetLocalIP(false, std::string(300, 'x')), "") << "no name is that long, so the look-up fails";
}

TEST(Utils, Hashes) {
    std::istringstream stream("_abc");
    stream.get();
    EXPECT_EQ(Utils::CalculateMD5(stream), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Utils::CalculateMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_THROW(Utils::CalculateMD5(stream.seekg(9)), IOError);
    EXPECT_EQ(Utils::HashString("ab"), 1747u);
    EXPECT_EQ(Utils::HashFileNameWithoutExtension("a1.png"), 1123u);
}

TEST(Utils, BinarySearchReturnsTheComplementForMissingValues) {
    const std::vector<int> list{10, 20, 30};
    for (const auto& [value, index] : {std::pair{30, 2}, {5, ~0}, {25, ~2}, {35, ~3}}) {
        EXPECT_EQ(Utils::BinarySearch(list, value, std::minus<int64_t>()), index);
    }
}

TEST(MathTools, ConvertsValuesAtTheEdgesOfTheirRanges) {
    for (const auto& [fraction, percent] : {std::pair{0.0f, 0}, {0.001f, 1}, {0.5f, 50}, {3.0f, 44}}) {
        EXPECT_EQ(MathTools::FloatPercentToByteValue(fraction), percent);
    }
    EXPECT_EQ(MathTools::Atan2ByDeg(1, 0), 90);
    EXPECT_EQ(MathTools::Atan2ByDeg(0, -1), 180);
    EXPECT_TRUE(MathTools::IsInArea(4, 5, 1, 1, 5));
    EXPECT_FALSE(MathTools::IsInArea(5, 5, 1, 1, 5));
    EXPECT_EQ(BitFlag::AddByteFlag(0, 8), 0);
    EXPECT_TRUE(BitFlag::TestByteFlag(0x80, 7));
}

TEST(TimeUtil, CountsSecondsSince2018) {
    Clock::Set(DateTime(2018, 1, 1, 0, 1, 0, 999));
    EXPECT_EQ(TimeUtil::GetCurrentTime(), 60);
    EXPECT_EQ(TimeUtil::GetCurrentMilliseconds(), 60999u);
}

}  // namespace
}  // namespace zevrin
