#include "gameBase/tools/FloatEqualityComparer.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>

namespace tyrsk {

float FloatEqualityComparer::Quantize(float value) {
    const float quantum = std::log10(1 + FloatEqualityPrecision);
    const float magnitude = std::pow(10.0f, quantum * std::floor(std::log10(std::abs(value)) / quantum));
    return value < 0 ? -magnitude : magnitude;
}

bool FloatEqualityComparer::Equals(float value, float other) {
    constexpr float kRelativeTolerance = 0.000001f;
    constexpr float kLeastTolerance = 8 * std::numeric_limits<float>::denorm_min();
    const float a = Quantize(value);
    const float b = Quantize(other);
    return std::abs(a - b) < std::max(kRelativeTolerance * std::max(std::abs(a), std::abs(b)), kLeastTolerance);
}

size_t FloatEqualityComparer::GetHashCode(float value) {
    return std::hash<float>()(Quantize(value));
}

}  // namespace tyrsk
