#include "gameBase/net/ServerTime.h"

#include <algorithm>
#include <cstdlib>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/ui/PointerRouter.h"
#include "gameBase/net/NetManager.h"
#include "gameProtocal/tyrsk/Clock.h"

namespace tyrsk {
namespace {

struct BitField {
    int Read(int32_t packed) const { return static_cast<int>(static_cast<uint32_t>(packed) >> shift) & Mask(); }
    int32_t Pack(int value) const { return (value & Mask()) << shift; }
    int Mask() const { return (1 << width) - 1; }

    int shift;
    int width;
};

constexpr BitField kSecond{0, 6}, kMinute{6, 6}, kHour{12, 5}, kDay{17, 5}, kMonth{22, 4}, kYear{26, 6};
constexpr int kFirstYear = 2000;

/// Limits the offset, so that the calculated dates stay within the range of the calendar.
constexpr int64_t kMaxOffsetMs = 1000 * 365 * TimeSpan::kDay;

}  // namespace

DateTime ServerTime::ConvertServFormatTime(int32_t packed) {
    const int year = kFirstYear + kYear.Read(packed), month = kMonth.Read(packed), day = kDay.Read(packed);
    const int hour = kHour.Read(packed), minute = kMinute.Read(packed), second = kSecond.Read(packed);
    if (DateTime::IsValid(year, month, day, hour, minute, second)) return {year, month, day, hour, minute, second};
    Logger::Error("servFormatTime[{0}] convert error! year = {1}, month = {2}, day= {3}, hour= {4}, min= {5}, sec= {6}",
                  packed, year, month, day, hour, minute, second);
    return DateTime::MinValue();
}

DateTime ServerTime::ConvertToUTCTime(int32_t packed) {
    const DateTime wall = ConvertServFormatTime(packed);
    return wall == DateTime::MinValue() ? wall : wall - serverTimeZone;
}

DateTime ServerTime::ConvertToLocalTime(int32_t packed) {
    const DateTime utc = ConvertToUTCTime(packed);
    return utc == DateTime::MinValue() ? utc : Clock::ToLocalTime(utc);
}

int32_t ServerTime::GetServFormatTime(DateTime time) {
    return kSecond.Pack(time.Second()) | kMinute.Pack(time.Minute()) | kHour.Pack(time.Hour()) | kDay.Pack(time.Day()) |
           kMonth.Pack(time.Month()) | kYear.Pack(time.Year() - kFirstYear);
}

TimeSpan ServerTime::TimeLeft(int32_t packedDate) const {
    const DateTime date = packedDate == 0 ? DateTime::MinValue() : ConvertServFormatTime(packedDate);
    return date == DateTime::MinValue() ? TimeSpan() : date - GetServerTime();
}

void ServerTime::RequestAdjustTime() const {
    NetManager::Send(NET_SIC_synchronize_time{.cTime = GetUnixTime()});
}

void ServerTime::AdjustTime(const NET_SIS_synchronize_time& t) {
    UpdateTimeOffset(t.sTime - (t.cTime >> 1) - (GetUnixTime() >> 1));
}

void ServerTime::UpdateTimeOffset(int64_t ms) {
    ms = std::clamp(ms, -kMaxOffsetMs, kMaxOffsetMs);
    if (hadSetTimeOffset && std::abs(ms) >= std::abs(timeOffsetMs)) return;
    hadSetTimeOffset = true;
    timeOffsetMs = ms;
}

NET_SIC_heartbeat ServerTime::GetPingObject() const {
    return {.sendTime = GetUnixTime() + timeOffsetMs};
}

void ServerTime::UpdateDelay(const Packet& p) {
    NET_SIS_heartbeat pong;
    if (!p.TryGet(pong)) return;
    delay = static_cast<int32_t>(GetUnixTime() + timeOffsetMs - pong.sendTime) >> 1;
    PointerRouter::Instance().SetReplySeconds(2.0 * delay / TimeSpan::kSecond);
}

}  // namespace tyrsk
