#pragma once

namespace tyrsk {

/// Converts the times that tables and messages give in milliseconds.
constexpr float kSecondsPerMillisecond = 0.001f;

}  // namespace tyrsk
