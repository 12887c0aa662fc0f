/*
 * Formats durations and game-calendar dates, and keeps a countdown label and an elapsed-time label
 * up to date. Both labels recompute their value from a stored point on the real clock at each
 * update, so uneven frames add no drift. They remember the last whole second handled and leave the
 * label alone until it has changed enough. SetLastTime arms the countdown. OnUpdate then writes
 * the text until the time is over, clears it and reports the end once.
 */
#include "gameBase/UIKit/Countdown.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameConfigs/GAMECFG.h"

namespace tyrsk {
namespace {

constexpr int kDaysInMonth = 30;
constexpr int kDaysInYear = 360;

/// A number of days, split into years, months and days.
struct CalendarSpan {
    // 400 days become 1 year, 1 month (40 / 30) and 10 days. The days can be taken from the total
    // because a year is a whole number of months.
    explicit CalendarSpan(int totalDays)
        : years(totalDays / kDaysInYear),
          months(totalDays % kDaysInYear / kDaysInMonth),
          days(totalDays % kDaysInMonth) {}

    int years, months, days;
};

int GameDays(int realSeconds) {
    // The lower limit of 1 prevents a division by zero when the configured day length is 0.
    return std::max(realSeconds, 0) / std::max(GAMECFG::Instance().secondsToDay, 1);
}

}  // namespace

ENUM_NAMES(Countdown::TimeFormat, HMS, MS, S)

COMPONENT(Countdown, Component) {
    FIELD(updateInterval, format);
}

std::string Countdown::GetShowTimeText(int seconds, TimeFormat format) {
    if (seconds <= 0) return "00:00:00";
    switch (format) {
        case TimeFormat::HMS:
            return Format("{0:D2}:{1:D2}:{2:D2}", seconds / HOUR_SECONDS, seconds % HOUR_SECONDS / MINUTE_SECONDS,
                          seconds % MINUTE_SECONDS);
        case TimeFormat::MS: return Format("{0:D2}:{1:D2}", seconds / MINUTE_SECONDS, seconds % MINUTE_SECONDS);
        case TimeFormat::S: return std::to_string(seconds);
    }
    return "";
}

std::string Countdown::SecondsToDay(int seconds) {
    const int days = GameDays(seconds);
    return days >= kDaysInYear ? Format("{0}年{1}天", days / kDaysInYear, days % kDaysInYear) : Format("{0}天", days);
}

std::string Countdown::SecondsToDayBackup(int seconds) {
    const CalendarSpan span(GameDays(seconds));
    // Only leading zero units are dropped: 360 days give "1年0月0日".
    if (span.years > 0) return Format("{0}年{1}月{2}日", span.years, span.months, span.days);
    if (span.months > 0) return Format("{0}月{1}日", span.months, span.days);
    return Format("{0}日", span.days);
}

std::string Countdown::GetExistTime(int days) {
    if (days < 0) return "";
    const CalendarSpan span(days);
    // The parts count from 0 but dates count from 1, so 400 days give "第2年2月11天".
    return Format("第{0}年{1}月{2}天", span.years + 1, span.months + 1, span.days + 1);
}

std::string Countdown::GetForceExistTime(int seconds) {
    const CalendarSpan span(GameDays(seconds));
    return Format("第{0}年{1}月{2}日", span.years + 1, span.months + 1, span.days + 1);
}

float Countdown::lastTime() const {
    return float(std::max(endTime - Time::RealPrecise(), 0.0));
}

void Countdown::SetLastTime(float seconds) {
    endTime = Time::RealPrecise() + seconds;
    // Forgetting the last value makes the next update write the text, whatever was shown before.
    preShowTime.reset();
    running = true;
}

void Countdown::OnUpdate() {
    Label* showText = GetNode()->Require<Label>();
    const int left = ToInt(endTime - Time::RealPrecise());
    if (!running || left < 0) {
        showText->SetText("");
        // `running` is cleared before the call, so a handler may call SetLastTime to start again,
        // and without a restart the callback does not repeat.
        if (std::exchange(running, false)) onFinished();
    } else if (!preShowTime || float(*preShowTime - left) >= updateInterval) {
        // With 4.2 seconds remaining, `left` is 4 and the text shows 5. preShowTime keeps the 4,
        // not the number shown.
        showText->SetText(GetShowTimeText(ToInt(left + 1.0), format));
        preShowTime = left;
    }
}

COMPONENT(CountTimer, Component) {}

std::string CountTimer::GetShowTimeText(int seconds) {
    return Countdown::GetShowTimeText(seconds, Countdown::TimeFormat::HMS);
}

void CountTimer::SetPassTime(float passedTime) {
    startTime = Time::RealPrecise() - passedTime;
}

void CountTimer::OnUpdate() {
    const int passed = ToInt(Time::RealPrecise() - startTime);
    // An empty preShowTime equals no number, so the first update always writes the text.
    if (passed == preShowTime) return;
    GetNode()->Require<Label>()->SetText(GetShowTimeText(passed));
    preShowTime = passed;
}

}  // namespace tyrsk
