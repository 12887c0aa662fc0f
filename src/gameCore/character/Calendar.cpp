/*
 * Joins two Countdown texts for the same number of seconds, the second one in brackets.
 */
#include "gameCore/character/Calendar.h"

#include "gameBase/UIKit/Countdown.h"

namespace tyrsk {

std::string DaysAndClockText(int32_t seconds) {
    return Countdown::SecondsToDay(seconds) + "(" + Countdown::GetShowTimeText(seconds, Countdown::TimeFormat::HMS) +
           ")";
}

}  // namespace tyrsk
