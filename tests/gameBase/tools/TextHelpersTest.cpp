#include <gmock/gmock.h>

#include <climits>

#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "gameBase/Prelude.h"
#include "gameBase/tools/Bezier.h"
#include "gameBase/tools/DataUtil.h"
#include "gameBase/tools/FloatEqualityComparer.h"
#include "gameBase/tools/NameTools.h"
#include "gameBase/tools/NumberUtil.h"
#include "gameBase/tools/StringTools.h"
#include "gameBase/tools/StringUtils.h"
#include "gameConfigs/tables/NameLists.h"
#include "support/core/LogCapture.h"
#include "support/core/Tables.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

template <class Write>
void ExpectTexts(Write write, std::initializer_list<std::pair<int64_t, const char*>> cases) {
    for (const auto& [number, text] : cases) EXPECT_EQ(write(number), text) << number;
}

TEST(NumberTexts, LargeNumbersHaveUnits) {
    ExpectTexts(NumberUtil::GetYearStr, {{364, "364天"}, {365, "1年"}, {400, "1年35天"}});
    ExpectTexts([](int64_t n) { return NumberUtil::TurnNumber(n, 4); },
                {{8000, "8000"}, {12345, "1万"}, {99999999, "10000万"}, {100000000, "1亿"}, {INT64_MAX, "922京"}});
    EXPECT_EQ(NumberUtil::TurnNumber(1000000, 1), "100京");

    LogCapture log;
    log.ExpectError("超出单位表中的最大单位");
    ExpectTexts([](int64_t n) { return StringUtils::FormatCurrency(n, 2); }, {{9999, "9999"},
                                                                              {10000, "1万"},
                                                                              {123456, "12.35万"},
                                                                              {250000000, "2.5亿"},
                                                                              {999999999999, "10000亿"},
                                                                              {1000000000000, "1000000000000"}});
}

TEST(NumberTexts, EachFunctionForChineseNumeralsKeepsItsOwnFormat) {
    ExpectTexts([](int n) { return NumberUtil::ChangeToCN(n); }, {{0, "零"}, {10, "十"}, {15, "十五"}, {-1, "-1"}});
    EXPECT_EQ(NumberUtil::ChangeToCN(20, true), "贰拾");
    ExpectTexts(StringUtils::ConvertToChinese,
                {{0, "零"}, {10, "一十"}, {105, "一百五"}, {2030, "二千三十"}, {10000, "10000"}});
    const auto spoken = [](uint8_t n) {
        std::string text;
        return StringTools::AppendNumChinese(text, n);
    };
    ExpectTexts(spoken, {{0, "零"},
                         {15, "十五"},
                         {20, "二十"},
                         {100, "一百"},
                         {105, "一百零五"},
                         {110, "一百一十"},
                         {255, "二百五十五"}});
}

TEST(StringTools, AppendsNumbersColoursAndPairs) {
    std::string text = "#";
    EXPECT_EQ(StringTools::AppendHexColor(text, 0xAB0F8800), "#0F8800");
    EXPECT_EQ(StringTools::Concat("Lv", INT_MIN), "Lv-2147483648");
    EXPECT_EQ(StringTools::KVToJson(std::vector<std::string>{"a", "1", "b", "2"}), R"("a":"1","b":"2")");
    LogCapture log;
    log.ExpectError("数据必须成对!");
    EXPECT_EQ(StringTools::KVToJson(std::vector<std::string>{"a"}), "");
}

TEST(DataUtil, AllRowsHaveTheLengthOfTheFirstRow) {
    EXPECT_THAT(DataUtil::EncodeStringWithSign<int>("1|2;3|4|5;x", ';', '|'),
                ElementsAre(ElementsAre(1, 2), ElementsAre(3, 4), ElementsAre(0, 0)));
    EXPECT_TRUE(DataUtil::EncodeStringWithSign<int>("12", ';', '|').empty());
}

TEST(NameTools, DrawsNamesFromTheTablesUntilAllAreUsed) {
    Runtime runtime;
    Random random(1);
    EXPECT_EQ(NameTools::RandomFullName(random, 1) + NameTools::RandomGenealogy(random, 3), "");

    support::AddRecords<config::SurName>(R"({"surName": "林"})");
    support::AddRecords<config::MaleName>(R"({"name": "玄"})");
    support::AddRecords<config::FemaleName>(R"({"name": "婉"})");
    support::AddRecords<config::SecondName>(R"({"name": "清风"}, {"name": "清"}, {"name": ""}, {"name": "明"})");
    EXPECT_EQ(NameTools::RandomFullName(random, 1), "林玄");
    EXPECT_EQ(NameTools::RandomFullName(random, 2), "林婉");
    std::set<std::string> eitherSex;
    for (int i = 0; i < 30; ++i) eitherSex.insert(NameTools::RandomFirstName(random, 0));
    EXPECT_EQ(eitherSex.size(), 2u);
    EXPECT_EQ(Utf16Length(NameTools::RandomGenealogy(random, 1)), 1);
    EXPECT_THAT(ToUtf32(NameTools::RandomGenealogy(random, 5)), UnorderedElementsAre(U'清', U'明'));
}

TEST(FloatEqualityComparer, CloseValuesWithTheSameSignAreEqual) {
    using Comparer = FloatEqualityComparer;
    EXPECT_TRUE(Comparer::Equals(1, 1.00001f) && Comparer::Equals(0, 0));
    EXPECT_EQ(Comparer::GetHashCode(1), Comparer::GetHashCode(1.00001f));
    EXPECT_FALSE(Comparer::Equals(1, 1.001f) || Comparer::Equals(-2, 2));
}

TEST(Bezier, ACurveBendsTowardsItsControlPointAndStopsAtItsEnds) {
    const auto at = [](float t) { return Bezier::CalculatePoint({0, 0, 0}, {4, 8, 0}, {8, 0, 0}, t); };
    EXPECT_EQ(at(0.5f), Vec3(4, 4, 0));
    EXPECT_EQ(at(2), Vec3(8, 0, 0));
}

}  // namespace
}  // namespace tyrsk
