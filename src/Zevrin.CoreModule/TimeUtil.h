#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/Clock.h"
#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {

/// Returns the time of `Clock` as numbers.
class TimeUtil {
public:
    static constexpr DateTime UNIX_DATE = DateTime::UnixEpoch();
    /// 2018-01-01 00:00:00 UTC.
    static constexpr DateTime ReferenceTime = DateTime::FromUnixMilliseconds(1514764800000);

    /// Whole seconds since `ReferenceTime`.
    static int32_t GetCurrentTime() { return static_cast<int32_t>(SinceReference() / TimeSpan::kSecond); }
    /// Milliseconds since `ReferenceTime`. The number overflows after 49 days, so use only differences.
    static uint32_t GetCurrentMilliseconds() { return static_cast<uint32_t>(SinceReference()); }
    /// Milliseconds since 1970-01-01 00:00:00 UTC.
    static int64_t GetUnixTime() { return (Clock::UtcNow() - UNIX_DATE).TotalMilliseconds(); }
    static int32_t GetTimeSpan(int32_t curTimeTick, int32_t preTimeTick) { return curTimeTick - preTimeTick; }
    /// Always throws. Use `DateTime::FromUnixMilliseconds` instead.
    [[noreturn]] static DateTime GetDateTime(int64_t unixTime) { throw NotImplementedError("TimeUtil::GetDateTime"); }

private:
    static int64_t SinceReference() { return (Clock::UtcNow() - ReferenceTime).TotalMilliseconds(); }
};

}  // namespace zevrin
