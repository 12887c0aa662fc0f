#include "Zevrin.CoreModule/Strings.h"

#include <gtest/gtest.h>

namespace zevrin {
namespace {

TEST(Strings, WhiteSpaceIncludesThatOfUnicode) {
    EXPECT_EQ(Trim("\u3000\t道 友\u00A0\r\n"), "道 友");
    EXPECT_EQ(Trim(" \u3000"), "");
    EXPECT_TRUE(IsBlank(" \u3000"));
    EXPECT_FALSE(IsBlank(" \xff"));
}

TEST(Strings, ParsesOnlyTextsThatConsistOfOneNumberInRange) {
    EXPECT_EQ(TryParseInt(" -2147483648\n"), INT32_MIN);
    EXPECT_EQ(TryParseLong("+2147483648"), 2147483648);
    EXPECT_EQ(TryParseFloat(".5"), 0.5f);
    for (const char* text : {"", "+", "+-1", "1 2", "0x10", "1.0", "2147483648"})
        EXPECT_FALSE(TryParseInt(text)) << text;
    for (const char* text : {"", "nan", "inf", "1e39", "1f"}) EXPECT_FALSE(TryParseFloat(text)) << text;
}

}  // namespace
}  // namespace zevrin
