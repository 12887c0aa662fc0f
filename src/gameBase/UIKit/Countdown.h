#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Keeps the label on its node at the real time left, rounded up. Also the home of the client's time texts.
class Countdown : public Component {
public:
    enum class TimeFormat { HMS, MS, S };

    static constexpr int DAY_SECONDS = 86400;
    static constexpr int HOUR_SECONDS = 3600;
    static constexpr int MINUTE_SECONDS = 60;

    /// "01:02:03", "62:03" or "3723"; "00:00:00" in every format when no time is left.
    static std::string GetShowTimeText(int seconds, TimeFormat format);

    // The game's calendar has months of 30 days and years of 360; a day lasts GAMECFG's secondsToDay. Negative seconds
    // count as none.

    /// "1年35天" or "35天".
    static std::string SecondsToDay(int seconds);
    /// "1年1月5日", "1月5日" or "5日".
    static std::string SecondsToDayBackup(int seconds);
    /// The date after so many days, from "第1年1月1天"; empty for a negative count.
    static std::string GetExistTime(int days);
    /// The date after so many real seconds, from "第1年1月1日".
    static std::string GetForceExistTime(int seconds);

    /// The seconds left; never negative.
    float lastTime() const;
    void SetLastTime(float seconds);

    /// The least number of seconds between two rewrites.
    float updateInterval = 1;
    TimeFormat format = TimeFormat::HMS;
    /// Called once for each SetLastTime, a second after the end, as the text is emptied.
    Callback<> onFinished;

private:
    void OnUpdate() override;

    double endTime = 0;
    std::optional<int> preShowTime;
    bool running = false;
};

/// Keeps the label on its node at the real time that has passed, at first since start-up.
class CountTimer : public Component {
public:
    /// "01:02:03".
    static std::string GetShowTimeText(int seconds);

    /// Counts on from there.
    void SetPassTime(float passedTime);

private:
    void OnUpdate() override;

    double startTime = 0;
    std::optional<int> preShowTime;
};

}  // namespace tyrsk
