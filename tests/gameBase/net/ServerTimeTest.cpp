#include "gameBase/net/ServerTime.h"

#include <gtest/gtest.h>

#include "gameProtocal/tyrsk/Clock.h"
#include "support/core/LogCapture.h"

namespace tyrsk {
namespace {

constexpr int32_t Packed(int year, int month, int day, int hour, int minute, int second) {
    return (year - 2000) << 26 | month << 22 | day << 17 | hour << 12 | minute << 6 | second;
}

TEST(ServerTime, PacksAndUnpacksDates) {
    for (const int year : {2024, 2040}) {
        EXPECT_EQ(ServerTime::GetServFormatTime({year, 2, 29, 6, 7, 8}), Packed(year, 2, 29, 6, 7, 8));
        EXPECT_EQ(ServerTime::ConvertServFormatTime(Packed(year, 2, 29, 6, 7, 8)), DateTime(year, 2, 29, 6, 7, 8));
    }
    Clock::SetZoneOffset(TimeSpan::FromHours(-1));
    EXPECT_EQ(ServerTime::ConvertToLocalTime(Packed(2024, 1, 1, 8, 0, 0)), DateTime(2023, 12, 31, 23));

    LogCapture log;
    for (const int32_t bad :
         {0, Packed(2023, 2, 29, 0, 0, 0), Packed(2024, 13, 1, 0, 0, 0), Packed(2024, 1, 1, 24, 0, 0)}) {
        EXPECT_EQ(ServerTime::ConvertToLocalTime(bad), DateTime::MinValue());
        EXPECT_TRUE(log.TakeError("convert error!"));
    }
}

TEST(ServerTime, CountsDownByTheServersClockInAnyTimeZone) {
    Clock::Set({2024, 1, 1, 4, 0, 0});
    Clock::SetZoneOffset(TimeSpan::FromHours(-5));
    ServerTime& time = ServerTime::Instance();
    time.UpdateTimeOffset(10'000);
    EXPECT_EQ(time.TimeLeft(Packed(2024, 1, 1, 12, 1, 0)).TotalSeconds(), 50);
    EXPECT_EQ(time.TimeLeft(Packed(2024, 1, 1, 12, 0, 0)).TotalSeconds(), -10);
    EXPECT_EQ(time.TimeLeft(0), TimeSpan());
}

TEST(ServerTime, KeepsTheOffsetNearestToZero) {
    Clock::Set(DateTime::FromUnixMilliseconds(2001));
    ServerTime& time = ServerTime::Instance();
    time.AdjustTime({.cTime = 1001, .sTime = 5000});
    EXPECT_EQ(time.GetServerTimeTotalMilliseconds(), 2001 + 3500 + 28'800'000);

    for (const auto& [measured, kept] : {std::pair{-500, -500}, {300, 300}, {-300, 300}, {1000, 300}}) {
        time.UpdateTimeOffset(measured);
        EXPECT_EQ(time.GetPingObject().sendTime, 2001 + kept);
    }
}

}  // namespace
}  // namespace tyrsk
