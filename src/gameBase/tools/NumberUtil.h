#pragma once

#include <cstdint>
#include <string>

namespace tyrsk::NumberUtil {

/// "364天", "1年", "1年35天". These years have 365 days, unlike those of the game's calendar (Countdown).
std::string GetYearStr(int days);

/// Rounded to a whole number of the largest unit that fits, each unit being 10^power of the one before: with the usual
/// power of 4, 12345 is "1万".
std::string TurnNumber(int64_t num, int power);

/// "零" to "十", or the formal "零" to "拾". Up to 99 it goes on as spoken; anything else is left in digits.
std::string ChangeToCN(int num, bool bTradition = false);

}  // namespace tyrsk::NumberUtil
