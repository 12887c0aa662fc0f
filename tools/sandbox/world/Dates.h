#pragma once

#include "gameBase/net/ServerTime.h"

namespace sandbox {

/// Returns the time in the servers' time zone, which the dates of the protocol use.
inline zevrin::DateTime WallClock() {
    return zevrin::Clock::UtcNow() + tyrsk::ServerTime::serverTimeZone;
}

inline int32_t PackedDate(double secondsFromNow = 0) {
    return tyrsk::ServerTime::GetServFormatTime(WallClock().AddSeconds(secondsFromNow));
}

/// Returns a negative number after the date has passed.
inline double SecondsUntil(int32_t packedDate) {
    return (tyrsk::ServerTime::ConvertServFormatTime(packedDate) - WallClock()).TotalSeconds();
}

}  // namespace sandbox
