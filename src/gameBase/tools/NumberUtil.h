#pragma once

#include <cstdint>
#include <string>

namespace tyrsk::NumberUtil {

/// Returns "364天", "1年" or "1年35天". A year has 365 days here, but 360 in the game's calendar (see Countdown).
std::string GetYearStr(int days);

/// Rounds `num` to a whole number of the largest possible unit. Each unit is 10^power times the previous one. With the
/// usual power of 4, 12345 becomes "1万".
std::string TurnNumber(int64_t num, int power);

/// Writes 0 to 99 in Chinese numerals, such as "二十一", or in formal ones with `bTradition`. Writes other numbers in
/// digits.
std::string ChangeToCN(int num, bool bTradition = false);

}  // namespace tyrsk::NumberUtil
