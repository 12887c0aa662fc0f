#include "Zevrin.CoreModule/Clock.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <initializer_list>
#include <optional>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/System.h"

namespace zevrin {
namespace {

namespace chrono = std::chrono;

struct ClockState : Singleton<ClockState> {
    std::optional<DateTime> stoppedAt;
    TimeSpan advance;
    std::optional<TimeSpan> zoneOffset;
};

TimeSpan FromUnits(double count, int64_t unit) {
    return TimeSpan::FromMilliseconds(ToLong(RoundToEven(count * static_cast<double>(unit))));
}

chrono::sys_days DayOf(DateTime time) {
    return chrono::sys_days(chrono::days(time.Date().UnixMilliseconds() / TimeSpan::kDay));
}

struct PictureField {
    char letter;
    int value;
};

void AppendField(std::string& out, PictureField field, size_t letters) {
    std::string digits = ToText(field.value);
    const size_t width = field.letter == 'f' ? 3 : letters;
    if (digits.size() < width) digits.insert(0, width - digits.size(), '0');
    if (field.letter == 'f') digits.resize(letters, '0');
    if (field.letter == 'y' && letters == 2) digits.erase(0, digits.size() - 2);
    out += digits;
}

std::string FillPicture(std::string_view picture, std::initializer_list<PictureField> fields) {
    std::string out;
    while (!picture.empty()) {
        const auto field = std::ranges::find(fields, picture.front(), &PictureField::letter);
        size_t length = 1;
        if (field != fields.end()) {
            length = std::min(picture.find_first_not_of(field->letter), picture.size());
            AppendField(out, *field, length);
        } else {
            if (picture.front() == '\\' && picture.size() > 1) length = 2;
            out += picture[length - 1];
        }
        picture.remove_prefix(length);
    }
    return out;
}

std::string_view DatePicture(std::string_view spec) {
    if (spec.size() > 1) return spec;
    switch (spec.empty() ? 'G' : spec.front()) {
        case 't': return "HH:mm";
        case 'T': return "HH:mm:ss";
        case 'd': return "yyyy/M/d";
        case 'g': return "yyyy/M/d HH:mm";
        case 'G': return "yyyy/M/d HH:mm:ss";
        default: throw FormatError(Format("unknown time format \"{0}\"", spec));
    }
}

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    return FromUnits(seconds, kSecond);
}

TimeSpan TimeSpan::FromMinutes(double minutes) {
    return FromUnits(minutes, kMinute);
}

TimeSpan TimeSpan::FromHours(double hours) {
    return FromUnits(hours, kHour);
}

TimeSpan TimeSpan::FromDays(double days) {
    return FromUnits(days, kDay);
}

std::string TimeSpan::ToString(std::string_view spec) const {
    const bool standard = spec.size() <= 1;
    if (standard) spec = Days() != 0 ? "d.hh:mm:ss" : "hh:mm:ss";
    const std::string text = FillPicture(spec, {{'d', std::abs(Days())},
                                                {'h', std::abs(Hours())},
                                                {'m', std::abs(Minutes())},
                                                {'s', std::abs(Seconds())},
                                                {'f', std::abs(Milliseconds())}});
    return standard && mMs < 0 ? '-' + text : text;
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    if (!IsValid(year, month, day, hour, minute, second) || millisecond < 0 || millisecond >= TimeSpan::kSecond) {
        throw ArgumentOutOfRangeError(
            Format("no such time: {0}/{1}/{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
    }
    const chrono::sys_days date = chrono::year(year) / month / day;
    mUnixMs = date.time_since_epoch().count() * TimeSpan::kDay + hour * TimeSpan::kHour + minute * TimeSpan::kMinute +
              second * TimeSpan::kSecond + millisecond;
}

bool DateTime::IsValid(int year, int month, int day, int hour, int minute, int second) {
    const auto within = [](int value, int low, int high) { return value >= low && value <= high; };
    return within(year, 1, 9999) && within(month, 1, 12) && within(day, 1, 31) && within(hour, 0, 23) &&
           within(minute, 0, 59) && within(second, 0, 59) && (chrono::year(year) / month / day).ok();
}

int DateTime::Year() const {
    return static_cast<int>(chrono::year_month_day(DayOf(*this)).year());
}

int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(chrono::year_month_day(DayOf(*this)).month()));
}

int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(chrono::year_month_day(DayOf(*this)).day()));
}

TimeSpan DateTime::TimeOfDay() const {
    return TimeSpan::FromMilliseconds((mUnixMs % TimeSpan::kDay + TimeSpan::kDay) % TimeSpan::kDay);
}

std::string DateTime::ToString(std::string_view spec) const {
    return FillPicture(DatePicture(spec), {{'y', Year()},
                                           {'M', Month()},
                                           {'d', Day()},
                                           {'H', Hour()},
                                           {'h', (Hour() + 11) % 12 + 1},
                                           {'m', Minute()},
                                           {'s', Second()},
                                           {'f', Millisecond()}});
}

DateTime Clock::UtcNow() {
    const ClockState& state = ClockState::Instance();
    if (state.stoppedAt) return *state.stoppedAt + state.advance;
    const auto now = chrono::round<chrono::milliseconds>(chrono::system_clock::now().time_since_epoch());
    return DateTime::FromUnixMilliseconds(now.count()) + state.advance;
}

DateTime Clock::Now() {
    return ToLocalTime(UtcNow());
}

DateTime Clock::ToLocalTime(DateTime utc) {
    if (const auto offset = ClockState::Instance().zoneOffset) return utc + *offset;
    const int64_t offset = System::ZoneOffset(utc.UnixMilliseconds() / TimeSpan::kSecond);
    return utc + TimeSpan::FromMilliseconds(offset * TimeSpan::kSecond);
}

void Clock::Set(DateTime utc) {
    ClockState::Instance().stoppedAt = utc;
    ClockState::Instance().advance = {};
}

void Clock::Advance(TimeSpan span) {
    ClockState& state = ClockState::Instance();
    state.advance = state.advance + span;
}

void Clock::SetZoneOffset(TimeSpan offset) {
    ClockState::Instance().zoneOffset = offset;
}

}  // namespace zevrin
