#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/Clock.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Random.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(Utf16, CountsAndCutsWithoutSplittingASurrogatePair) {
    const std::string text = "a仙😀b";
    EXPECT_EQ(ToUtf16(text), u"a仙😀b");
    EXPECT_EQ(ToUtf8(u"a仙😀b"), text);
    EXPECT_EQ(Utf16Length(text), 5);
    EXPECT_EQ(Utf16Truncate(text, 3), "a仙");
    EXPECT_EQ(Utf16Truncate(text, 4), "a仙😀");
    EXPECT_EQ(Utf16Substring(text, 3), "b");
    EXPECT_EQ(Utf16Substring(text, 9, 2), "");
}

TEST(Utf16, ReplacesInvalidCharacters) {
    EXPECT_EQ(ToUtf8(std::u16string{0xDC00, u'a', 0xD800}), "\uFFFDa\uFFFD");
    EXPECT_EQ(SanitizeUtf8("a\xFFz\xE4"), "a\uFFFDz\uFFFD");
}

TEST(OrderedMap, KeepsInsertionOrderAndCopiesIndependently) {
    OrderedMap<int, std::string> map{{3, "c"}, {1, "a"}, {2, "b"}};
    map[3] = "C";
    map.erase(1);
    map.insert_or_assign(1, "A");
    auto copy = map;
    map.clear();
    EXPECT_THAT(copy, ElementsAre(Pair(3, "C"), Pair(2, "b"), Pair(1, "A")));
    EXPECT_EQ(copy.at(2), "b");
    EXPECT_EQ(map.Find(2), nullptr);
}

TEST(Numeric, ConvertsEveryFloat) {
    EXPECT_EQ(ToInt(-1.9f), -1);
    EXPECT_EQ(ToInt(NAN), 0);
    EXPECT_EQ(ToInt(2147483648.0f), INT32_MAX);
    EXPECT_EQ(ToLong(-INFINITY), INT64_MIN);
    EXPECT_EQ(ToLong(0x1p63), INT64_MAX);
    EXPECT_THAT((std::array{RoundToInt(0.5), RoundToInt(1.5), RoundToInt(-2.5)}), ElementsAre(0, 2, -2));
}

TEST(Any, ChecksTheTypeOfAnAccess) {
    const Any number = 5;
    EXPECT_EQ(number.As<int>(), 5);
    EXPECT_EQ(number.ToString(), "5");
    EXPECT_EQ(number.AsOr<float>(2), 2);
    EXPECT_THROW(number.As<int64_t>(), InvalidCastError);
    EXPECT_THROW(Any().As<int>(), InvalidCastError);
    EXPECT_EQ(Any("text").As<std::string>(), "text");
    EXPECT_FALSE(Any(static_cast<const char*>(nullptr)).HasValue());
    EXPECT_FALSE(Any(std::shared_ptr<int>()).HasValue());
}

TEST(Any, ComparesByValueIfPossibleAndOtherwiseByIdentity) {
    struct Opaque {};
    EXPECT_TRUE(Any("a") == Any(std::string("a")));
    EXPECT_TRUE(Any() == nullptr);
    EXPECT_FALSE(Any(1) == Any(1.0f));
    EXPECT_FALSE(Any(1) == Any());
    const Any opaque = std::vector<Opaque>(1);
    EXPECT_TRUE(opaque == Any(opaque));
    EXPECT_FALSE(opaque == Any(std::vector<Opaque>(1)));
}

TEST(Random, CoversItsRangeAndRepeatsWithTheSameSeed) {
    Runtime runtime;
    const auto draw = [] {
        Random::InitState(7);
        std::vector<int> drawn{Random().Next(-1, 2)};
        for (int i = 0; i < 50; ++i) drawn.push_back(Random::Range(-1, 2));
        return drawn;
    };
    const std::vector<int> drawn = draw();
    EXPECT_EQ(drawn, draw());
    EXPECT_THAT(std::set(drawn.begin(), drawn.end()), ElementsAre(-1, 0, 1));
    EXPECT_EQ(Random::Range(4, 4), 4);
}

TEST(Clock, CanBeSetForOneRuntime) {
    Runtime runtime;
    Clock::Set(DateTime(2024, 2, 28, 15));
    Clock::SetZoneOffset(TimeSpan::FromHours(8));
    Clock::Advance(TimeSpan::FromMinutes(90));
    EXPECT_EQ(Clock::Now(), DateTime(2024, 2, 29, 0, 30));
    EXPECT_EQ(Clock::UtcNow().UnixMilliseconds(), 1709137800000);
    EXPECT_THROW(DateTime(2023, 2, 29), ArgumentOutOfRangeError);

    Runtime other;
    EXPECT_NEAR(Clock::UtcNow().UnixMilliseconds() / 1000, std::time(nullptr), 60);
}

}  // namespace
}  // namespace zevrin
