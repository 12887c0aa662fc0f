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

/// The game server's clock as the client knows it, and the packed 32-bit dates of the protocol.
class ServerTime : public Singleton<ServerTime> {
public:
    static constexpr TimeSpan serverTimeZone = TimeSpan::FromMilliseconds(8 * TimeSpan::kHour);
    static constexpr DateTime UNIX_DATE = DateTime::UnixEpoch();

    /// The device's own clock, in milliseconds.
    static int64_t GetUnixTime() { return Clock::UtcNow().UnixMilliseconds(); }

    DateTime GetUtcTime() const { return Clock::UtcNow() + TimeSpan::FromMilliseconds(timeOffsetMs); }
    DateTime GetLocalTime() const { return Clock::Now() + TimeSpan::FromMilliseconds(timeOffsetMs); }
    /// The server's wall clock.
    DateTime GetServerTime() const { return GetUtcTime() + serverTimeZone; }
    /// The server's Unix time plus eight hours.
    int64_t GetServerTimeTotalMilliseconds() const { return GetServerTime().UnixMilliseconds(); }
    int64_t GetServerTimeTotalSeconds() const { return GetServerTimeTotalMilliseconds() / TimeSpan::kSecond; }

    /// A packed date as it reads. One that is no date is logged, and all three give DateTime::MinValue().
    static DateTime ConvertServFormatTime(int32_t servFormatTime);
    /// These two take the packed date for the server's wall clock.
    static DateTime ConvertToUTCTime(int32_t servFormatTime);
    static DateTime ConvertToLocalTime(int32_t servFormatTime);
    static int32_t GetServFormatTime(DateTime time);
    /// Now. It packs UTC, not the server's wall clock, which is what the requests that carry it expect.
    int32_t GetServFormatTime() const { return GetServFormatTime(GetUtcTime()); }
    /// Until a packed date on the server's wall clock: negative once it has passed, and zero for 0, which is no date.
    TimeSpan TimeLeft(int32_t packedDate) const;

    void RequestAdjustTime() const;
    void AdjustTime(const NET_SIS_synchronize_time& t);
    /// The first offset is taken; a later one only when it is nearer to zero.
    void UpdateTimeOffset(int64_t ms);

    NET_SIC_heartbeat GetPingObject() const;
    void UpdateDelay(const Packet& p);
    /// One way, in milliseconds.
    int32_t Delay() const { return delay; }

private:
    int64_t timeOffsetMs = 0;
    bool hadSetTimeOffset = false;
    int32_t delay = 0;
};

}  // namespace tyrsk
