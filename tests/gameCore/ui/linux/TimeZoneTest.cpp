#include <gtest/gtest.h>

#include <cstdlib>

#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

namespace tyrsk {
namespace {

std::string ExpiryIn(const char* timeZone) {
    setenv("TZ", timeZone, 1);
    constexpr int32_t kOneDay = 24 * 60 * 60;
    std::string text;
    ItemPopupTextBuilder::BuildAppendItemTimeLimit(text, {.time_limit = kOneDay},
                                                   ServerTime::GetServFormatTime({2026, 3, 28, 12, 0, 0}));
    unsetenv("TZ");
    return text;
}

// On Windows, a test cannot choose the time zone.
TEST(TimeZone, AnItemExpiresByTheClocksOfThePresentZone) {
    EXPECT_TRUE(ExpiryIn("<+09>-9").ends_with("3月29日13:00"));
    // In central Europe, summer time begins in the night before the item expires.
    EXPECT_TRUE(ExpiryIn("CET-1CEST,M3.5.0,M10.5.0/3").ends_with("3月29日6:00"));
}

}  // namespace
}  // namespace tyrsk
