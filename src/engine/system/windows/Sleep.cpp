#include "engine/system/Sleep.h"

#include <windows.h>

#include <thread>

namespace engine {

#ifndef CREATE_WAITABLE_TIMER_HIGH_RESOLUTION  // missing in the compiler's headers
constexpr DWORD CREATE_WAITABLE_TIMER_HIGH_RESOLUTION = 2;
#endif

void SleepUntil(std::chrono::steady_clock::time_point time) {
    // The other ways to sleep wake up as much as 16 ms late.
    thread_local const HANDLE timer =
        CreateWaitableTimerExW(nullptr, nullptr, CREATE_WAITABLE_TIMER_HIGH_RESOLUTION, TIMER_ALL_ACCESS);
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    const Ticks rest = std::chrono::duration_cast<Ticks>(time - std::chrono::steady_clock::now());
    if (rest.count() <= 0) return;
    const LARGE_INTEGER relative{.QuadPart = -rest.count()};
    if (timer && SetWaitableTimer(timer, &relative, 0, nullptr, nullptr, false)) {
        WaitForSingleObject(timer, INFINITE);
    } else {
        std::this_thread::sleep_until(time);
    }
}

}  // namespace engine
