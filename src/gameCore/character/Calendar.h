#pragma once

#include <cstdint>

namespace tyrsk {

// The world's own calendar. Ages and the history of a family are counted in its days.
inline constexpr int32_t kDaysPerMonth = 30;
inline constexpr int32_t kDaysPerYear = 360;

}  // namespace tyrsk
