#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Shows the remaining real time in the label of its node, rounded up. Also has functions that format times and dates.
class Countdown : public Component {
public:
    enum class TimeFormat { HMS, MS, S };

    static constexpr int DAY_SECONDS = 86400;
    static constexpr int HOUR_SECONDS = 3600;
    static constexpr int MINUTE_SECONDS = 60;

    /// Returns "01:02:03", "62:03" or "3723", depending on `format`. Returns "00:00:00" in every format when no time is
    /// left.
    static std::string GetShowTimeText(int seconds, TimeFormat format);

    // Dates of the game's calendar. A month has 30 days and a year 360. One day takes GAMECFG::secondsToDay real
    // seconds. Negative seconds count as 0.

    /// Returns the duration as "1年35天" or "35天".
    static std::string SecondsToDay(int seconds);
    /// Returns the duration as "1年1月5日", "1月5日" or "5日".
    static std::string SecondsToDayBackup(int seconds);
    /// Returns the date after this number of game days. Day 0 is "第1年1月1天". Empty when `days` is negative.
    static std::string GetExistTime(int days);
    /// Returns the date after this number of real seconds. Second 0 is "第1年1月1日".
    static std::string GetForceExistTime(int seconds);

    /// Returns the remaining seconds, at least 0.
    float lastTime() const;
    void SetLastTime(float seconds);

    /// The minimum number of seconds between two updates of the text.
    float updateInterval = 1;
    TimeFormat format = TimeFormat::HMS;
    /// Called one second after the time has run out. The text is cleared at the same moment.
    Callback<> onFinished;

private:
    void OnUpdate() override;

    double endTime = 0;
    std::optional<int> preShowTime;
    bool running = false;
};

/// Shows the elapsed real time in the label of its node. Counts from the start of the client until SetPassTime is
/// called.
class CountTimer : public Component {
public:
    /// Returns a text such as "01:02:03".
    static std::string GetShowTimeText(int seconds);

    /// Continues counting from `passedTime`.
    void SetPassTime(float passedTime);

private:
    void OnUpdate() override;

    double startTime = 0;
    std::optional<int> preShowTime;
};

}  // namespace tyrsk
