#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>

namespace zevrin {

/// Rounds toward zero. Unlike a cast, this is defined for every input: NaN becomes 0, and a value that is too large or
/// too small becomes the largest or smallest Int.
template <std::integral Int = int32_t>
constexpr Int ToInt(double value) {
    using Limits = std::numeric_limits<Int>;
    if (value != value) return 0;
    if (value <= static_cast<double>(Limits::min())) return Limits::min();
    if (value >= static_cast<double>(Limits::max())) return Limits::max();
    return static_cast<Int>(value);
}

constexpr int64_t ToLong(double value) {
    return ToInt<int64_t>(value);
}

/// Rounds to the nearest whole number, and halves to the nearest even number.
template <std::floating_point Real>
Real RoundToEven(Real value) {
    return std::nearbyint(value);
}

/// Rounds to the nearest whole number, and halves to the nearest even number.
inline int32_t RoundToInt(double value) {
    return ToInt(RoundToEven(value));
}

inline int32_t FloorToInt(double value) {
    return ToInt(std::floor(value));
}

inline int32_t CeilToInt(double value) {
    return ToInt(std::ceil(value));
}

}  // namespace zevrin
