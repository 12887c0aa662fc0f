#include "gameBase/tools/NumberUtil.h"

#include <cmath>
#include <iterator>

#include "Zevrin.CoreModule/Format.h"

namespace tyrsk::NumberUtil {

using zevrin::Format;

std::string GetYearStr(int days) {
    constexpr int kYear = 365;
    if (days < kYear) return Format("{0}天", days);
    if (days % kYear == 0) return Format("{0}年", days / kYear);
    return Format("{0}年{1}天", days / kYear, days % kYear);
}

std::string TurnNumber(int64_t num, int power) {
    constexpr const char* kUnits[] = {"", "万", "亿", "兆", "京"};
    const double step = std::pow(10.0, power);
    double value = double(num);
    size_t unit = 0;
    for (; value >= step && unit + 1 < std::size(kUnits); ++unit) value /= step;
    return Format("{0:F0}{1}", value, kUnits[unit]);
}

std::string ChangeToCN(int num, bool bTradition) {
    constexpr const char* kPlain[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
    constexpr const char* kFormal[] = {"零", "壹", "贰", "叁", "肆", "伍", "陆", "柒", "捌", "玖", "拾"};
    if (num < 0 || num > 99) return std::to_string(num);
    const auto& numerals = bTradition ? kFormal : kPlain;
    if (num <= 10) return numerals[num];
    return Format("{0}{1}{2}", num >= 20 ? numerals[num / 10] : "", numerals[10], num % 10 ? numerals[num % 10] : "");
}

}  // namespace tyrsk::NumberUtil
