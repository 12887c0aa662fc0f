#include "gameBase/tools/StringUtils.h"

#include <cmath>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/tools/StringTools.h"

namespace tyrsk::StringUtils {

std::string FormatCurrency(int64_t num, int digit) {
    constexpr const char* unitList[] = {"", "万", "亿"};
    constexpr int64_t kStep = 10000;
    if (num < kStep) return std::to_string(num);
    if (num >= kStep * kStep * kStep) {
        zevrin::Logger::Error("超出单位表中的最大单位");
        return std::to_string(num);
    }
    float value = float(num) / kStep;
    size_t unit = 1;
    if (value >= kStep) {
        value /= kStep;
        ++unit;
    }
    return zevrin::Format("{0}{1}", Round(value, digit), unitList[unit]);
}

float Round(float value, int digits) {
    const float scale = std::pow(10.0f, float(digits));
    return std::floor(value * scale + 0.5f) / scale;
}

std::string ConvertToChinese(int number) {
    using StringTools::kNumChinese;
    constexpr std::pair<int, const char*> kPlaces[] = {{1000, "千"}, {100, "百"}, {10, "十"}, {1, ""}};
    if (number < 0 || number > 9999) return std::to_string(number);
    if (number == 0) return std::string(kNumChinese[0]);
    std::string text;
    for (const auto& [place, unit] : kPlaces) {
        if (const int digit = number / place % 10) text.append(kNumChinese[digit]).append(unit);
    }
    return text;
}

}  // namespace tyrsk::StringUtils
