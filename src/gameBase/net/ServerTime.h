#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/Clock.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace zevrin {
class Packet;
}

namespace tyrsk {

struct NET_SIC_heartbeat;
struct NET_SIS_synchronize_time;

/// The game server's time, as an offset to the device's clock. Also converts packed dates: the protocol stores a date
/// in 32 bits.
class ServerTime : public Singleton<ServerTime> {
public:
    static constexpr TimeSpan serverTimeZone = TimeSpan::FromMilliseconds(8 * TimeSpan::kHour);
    static constexpr DateTime UNIX_DATE = DateTime::UnixEpoch();

    /// Returns the time of the device's own clock in milliseconds.
    static int64_t GetUnixTime() { return Clock::UtcNow().UnixMilliseconds(); }

    DateTime GetUtcTime() const { return Clock::UtcNow() + TimeSpan::FromMilliseconds(timeOffsetMs); }
    DateTime GetLocalTime() const { return Clock::Now() + TimeSpan::FromMilliseconds(timeOffsetMs); }
    /// Returns the server's local time.
    DateTime GetServerTime() const { return GetUtcTime() + serverTimeZone; }
    /// Returns the server's Unix time plus eight hours, in milliseconds.
    int64_t GetServerTimeTotalMilliseconds() const { return GetServerTime().UnixMilliseconds(); }
    int64_t GetServerTimeTotalSeconds() const { return GetServerTimeTotalMilliseconds() / TimeSpan::kSecond; }

    /// Unpacks a date without changing its time zone. For an invalid date, this function and the next two log an error
    /// and return DateTime::MinValue().
    static DateTime ConvertServFormatTime(int32_t servFormatTime);
    /// These two expect a packed date in the server's local time.
    static DateTime ConvertToUTCTime(int32_t servFormatTime);
    static DateTime ConvertToLocalTime(int32_t servFormatTime);
    static int32_t GetServFormatTime(DateTime time);
    /// Packs the current time as UTC, not as the server's local time. The requests that contain it expect that.
    int32_t GetServFormatTime() const { return GetServFormatTime(GetUtcTime()); }
    /// Returns the time until a packed date in the server's local time. Negative when the date has passed, and zero
    /// when `packedDate` is 0 or invalid.
    TimeSpan TimeLeft(int32_t packedDate) const;

    void RequestAdjustTime() const;
    void AdjustTime(const NET_SIS_synchronize_time& t);
    /// Accepts the first offset. Accepts a later one only if it is closer to zero than the current one.
    void UpdateTimeOffset(int64_t ms);

    NET_SIC_heartbeat GetPingObject() const;
    void UpdateDelay(const Packet& p);
    /// Returns the network delay in one direction, in milliseconds.
    int32_t Delay() const { return delay; }

private:
    int64_t timeOffsetMs = 0;
    bool hadSetTimeOffset = false;
    int32_t delay = 0;
};

}  // namespace tyrsk
