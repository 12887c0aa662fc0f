#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace zevrin {

/// A duration in whole milliseconds.
class TimeSpan {
public:
    static constexpr int64_t kSecond = 1000;
    static constexpr int64_t kMinute = 60 * kSecond;
    static constexpr int64_t kHour = 60 * kMinute;
    static constexpr int64_t kDay = 24 * kHour;

    constexpr TimeSpan() = default;
    static constexpr TimeSpan FromMilliseconds(int64_t milliseconds) { return TimeSpan(milliseconds); }
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromDays(double days);

    /// Days to Milliseconds return the parts of "d.hh:mm:ss.fff". In a negative duration, each part is negative or 0.
    int Days() const { return static_cast<int>(mMs / kDay); }
    int Hours() const { return static_cast<int>(mMs % kDay / kHour); }
    int Minutes() const { return static_cast<int>(mMs % kHour / kMinute); }
    int Seconds() const { return static_cast<int>(mMs % kMinute / kSecond); }
    int Milliseconds() const { return static_cast<int>(mMs % kSecond); }

    constexpr int64_t TotalMilliseconds() const { return mMs; }
    double TotalSeconds() const { return static_cast<double>(mMs) / kSecond; }
    double TotalMinutes() const { return static_cast<double>(mMs) / kMinute; }
    double TotalHours() const { return static_cast<double>(mMs) / kHour; }

    /// Formats as "[-][d.]hh:mm:ss", or by a pattern of `d`, `hh`, `mm`, `ss` and `fff`.
    std::string ToString(std::string_view spec = {}) const;

    constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(mMs + other.mMs); }
    constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(mMs - other.mMs); }
    constexpr TimeSpan operator-() const { return TimeSpan(-mMs); }
    auto operator<=>(const TimeSpan&) const = default;

private:
    explicit constexpr TimeSpan(int64_t milliseconds) : mMs(milliseconds) {}

    int64_t mMs = 0;
};

/// A calendar date with a time of day. It does not store a time zone, so the caller must know whether it is UTC or
/// local.
class DateTime {
public:
    /// Creates `MinValue()`.
    constexpr DateTime() = default;
    /// Throws `ArgumentOutOfRangeError` when there is no such date or time.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

    static bool IsValid(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    /// 0001-01-01 00:00:00.
    static constexpr DateTime MinValue() { return {}; }
    static constexpr DateTime UnixEpoch() { return FromUnixMilliseconds(0); }
    static constexpr DateTime FromUnixMilliseconds(int64_t milliseconds) {
        DateTime time;
        time.mUnixMs = milliseconds;
        return time;
    }
    /// The milliseconds since 1970-01-01 00:00:00 in this time's own zone.
    constexpr int64_t UnixMilliseconds() const { return mUnixMs; }

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    int Millisecond() const { return TimeOfDay().Milliseconds(); }
    TimeSpan TimeOfDay() const;
    /// Midnight at the start of this day.
    DateTime Date() const { return *this - TimeOfDay(); }

    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

    /// Formats by a one-letter spec or by a pattern. `t` is "HH:mm", `T` is "HH:mm:ss", `d` is "yyyy/M/d", `g` is `d`
    /// and `t`, `G` (the default) is `d` and `T`. A pattern consists of `yyyy`, `yy`, `MM`, `dd`, `HH`, `hh` (1 to 12),
    /// `mm`, `ss` and `fff`. In a pattern, a single letter such as `M` omits the leading zero, and a backslash makes
    /// the next character literal.
    std::string ToString(std::string_view spec = {}) const;

    constexpr DateTime operator+(TimeSpan span) const {
        return FromUnixMilliseconds(mUnixMs + span.TotalMilliseconds());
    }
    constexpr DateTime operator-(TimeSpan span) const { return *this + -span; }
    constexpr TimeSpan operator-(DateTime other) const { return TimeSpan::FromMilliseconds(mUnixMs - other.mUnixMs); }
    auto operator<=>(const DateTime&) const = default;

private:
    static constexpr int64_t kDaysBeforeEpoch = 719162;

    int64_t mUnixMs = -kDaysBeforeEpoch * TimeSpan::kDay;
};

/// The current time and the time zone of the device. Tests can replace both, separately for each client (`Runtime`).
/// Main thread only.
class Clock {
public:
    static DateTime UtcNow();
    /// The current time in the device's time zone.
    static DateTime Now();
    static DateTime ToLocalTime(DateTime utc);

    /// Stops the clock at `utc`. After that, only `Advance` changes the time.
    static void Set(DateTime utc);
    /// Adds `span` to the time, whether the clock runs or is stopped.
    static void Advance(TimeSpan span);
    /// Uses a fixed offset from UTC instead of the device's time zone.
    static void SetZoneOffset(TimeSpan offset);
};

}  // namespace zevrin
