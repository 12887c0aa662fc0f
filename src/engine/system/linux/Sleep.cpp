#include "engine/system/Sleep.h"

#include <thread>

namespace engine {

void SleepUntil(std::chrono::steady_clock::time_point time) {
    std::this_thread::sleep_until(time);
}

}  // namespace engine
