#pragma once

#include <cstdint>
#include <string>

namespace tyrsk::StringUtils {

/// Writes an amount in 万 or 亿 with at most `digit` decimals: 123456 becomes "12.35万". Logs an error and writes only
/// digits from 10^12 on.
std::string FormatCurrency(int64_t num, int digit);

/// Rounds to `digits` decimals. Rounds halves up.
float Round(float value, int digits);

/// Writes 0 to 9999 in Chinese numerals without "零" between digits: 15 becomes "一十五", 105 becomes "一百五". Writes
/// other numbers in digits.
std::string ConvertToChinese(int number);

}  // namespace tyrsk::StringUtils
