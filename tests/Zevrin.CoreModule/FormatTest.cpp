/*
 * Tests text formatting with numbered placeholders in the style of .NET: how values of various
 * types are written, how widths and format codes apply to numbers and times, and which format
 * strings are refused. The expected texts are exact, so they also fix rounding, signs and padding.
 */
#include "Zevrin.CoreModule/Format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <glm/glm.hpp>
#include <optional>

#include "Zevrin.CoreModule/Clock.h"
#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {
namespace {

// Without an EnumName function an enum is written as its number; with one it is written by name,
// unless the D format asks for the number.
enum class Plain { Seven = 7 };
enum class Named { Stone };
const char* EnumName(Named) {
    return "Stone";
}

TEST(Format, FillsPlaceholdersWithEveryKindOfArgument) {
    // Doubled braces stand for single ones, so the last part gives {a}.
    EXPECT_EQ(Format("{1}{0}{1} {{{0}}}", "a", std::string("b")), "bab {a}");
    EXPECT_EQ(Format("{0} {1} {2} {3}", true, false, 'x', uint8_t{200}), "True False x 200");
    EXPECT_EQ(Format("{0} {1} {1:D}", Plain::Seven, Named::Stone), "7 Stone 0");
    // An empty optional and a null text both write nothing.
    EXPECT_EQ(Format("[{0}{1}{2}]", std::optional<int>(), std::optional(4), static_cast<const char*>(nullptr)), "[4]");
    EXPECT_EQ(Format("{0} {1:F1}", glm::ivec2(1, 2), glm::vec3(1, 2, 3)), "(1, 2) (1.0, 2.0, 3.0)");
    // A negative width aligns to the left. Width counts characters, not UTF-8 bytes, so 灵石 gets
    // one space, and a longer value is never cut.
    EXPECT_EQ(Format("{0,3}|{0,-3}|{1,3}|{2,2}", 7, "灵石", 12345), "  7|7  | 灵石|12345");
}

TEST(Format, WritesNumbers) {
    // Halves round away from zero: 2.5 gives 3. Rounding uses the short decimal form, since 2.675f
    // is really slightly below 2.675 and yet gives 2.68. D3 does not count the sign, X uses the
    // width of the argument's type, and a result rounded to zero loses its minus.
    const std::pair<std::string, const char*> cases[] = {
        {ToText(INT64_MIN), "-9223372036854775808"},
        {ToText(-5, "D3"), "-005"},
        {ToText(1200, "D3"), "1200"},
        {ToText(int16_t{-1}, "X"), "FFFF"},
        {ToText(171, "x4"), "00ab"},
        {ToText(7, "00"), "07"},
        {ToText(1234567, "N2"), "1,234,567.00"},
        {ToText(999.995, "N2"), "1,000.00"},
        {ToText(0.1f), "0.1"},
        {ToText(100.0f), "100"},
        {ToText(0.0), "0"},
        {ToText(1.5e20), "1.5E+20"},
        {ToText(0.0001), "0.0001"},
        {ToText(0.00001f), "1E-05"},
        {ToText(2.675f, "F2"), "2.68"},
        {ToText(2.5, "F0"), "3"},
        {ToText(0.005, "F2"), "0.01"},
        {ToText(-0.0004, "F2"), "0.00"},
        {ToText(1.5f, "0.##"), "1.5"},
        {ToText(1.999, "0.##"), "2"},
        {ToText(0.256, "0.0%"), "25.6%"},
        {ToText(NAN, "F2"), "NaN"},
        {ToText(-INFINITY), "-Infinity"},
    };
    for (const auto& [actual, expected] : cases) EXPECT_EQ(actual, expected);
}

TEST(Format, WritesTimes) {
    const DateTime time(2024, 3, 5, 18, 7, 8, 90);
    EXPECT_EQ(Format("{0}|{0:t}|{0:T}|{0:yy-MM-dd hh:mm:ss.fff}", time),
              "2024/3/5 18:07:08|18:07|18:07:08|24-03-05 06:07:08.090");
    EXPECT_EQ(ToText(DateTime::MinValue()), "0001/1/1 00:00:00");
    // -25.5 hours are one day and 1:30, written with one sign in front. The backslash makes the
    // colon literal.
    EXPECT_EQ(Format("{0} {1:mm\\:ss}", TimeSpan::FromHours(-25.5), TimeSpan::FromSeconds(65)), "-1.01:30:00 01:05");
}

TEST(Format, RefusesMalformedFormats) {
    // There is one argument, so index 1 is already out of range.
    for (const char* format : {"{", "}", "{0", "{}", "{x}", "{1}", "{-1}", "{0,}", "{0,999999999}", "{0:F2", "{0:Q}"}) {
        EXPECT_THROW(Format(format, 1), FormatError) << format;
    }
}

}  // namespace
}  // namespace zevrin
