#pragma once

#include <chrono>

namespace engine {

/// Sleeps until `time`, and wakes up at most about a millisecond later.
void SleepUntil(std::chrono::steady_clock::time_point time);

}  // namespace engine
