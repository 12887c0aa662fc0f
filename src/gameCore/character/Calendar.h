#pragma once

#include <cstdint>
#include <string>

namespace tyrsk {

// The world's own calendar. Ages and the history of a family are counted in its days.
inline constexpr int32_t kDaysPerMonth = 30;
inline constexpr int32_t kDaysPerYear = 360;

/// A span of real seconds in the days of the world, and on the clock: "6天(00:01:00)".
std::string DaysAndClockText(int32_t seconds);

}  // namespace tyrsk
