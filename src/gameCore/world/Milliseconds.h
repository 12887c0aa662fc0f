#pragma once

namespace tyrsk {

/// Tables and messages give the times of skills in milliseconds.
constexpr float kSecondsPerMillisecond = 0.001f;

}  // namespace tyrsk
