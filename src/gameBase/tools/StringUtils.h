#pragma once

#include <cstdint>
#include <string>

namespace tyrsk::StringUtils {

/// In 万 or 亿 with at most `digit` decimals: 123456 is "12.35万". From 10^12 on it logs an error and gives the digits.
std::string FormatCurrency(int64_t num, int digit);

/// To `digits` decimals; a half goes up.
float Round(float value, int digits);

/// 0 to 9999, digit by digit with no "零" inside: 15 is "一十五", 105 is "一百五". Anything else is left in digits.
std::string ConvertToChinese(int number);

}  // namespace tyrsk::StringUtils
