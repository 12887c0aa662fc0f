#pragma once

#include <cstdint>
#include <string>

namespace tyrsk {

// The calendar of the game world. Ages and a family's history are counted in its days.
inline constexpr int32_t kDaysPerMonth = 30;
inline constexpr int32_t kDaysPerYear = 360;

/// Formats real seconds as in-game days and real time: "6天(00:01:00)".
std::string DaysAndClockText(int32_t seconds);

}  // namespace tyrsk
