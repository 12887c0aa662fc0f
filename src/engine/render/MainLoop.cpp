#include "engine/render/MainLoop.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Guarded.h"

namespace engine {
namespace {

// After a stall the game goes on from where it was, rather than leaping through walls.
constexpr float kMaxFrameSeconds = 1.0f / 3;

}  // namespace

void RunMainLoop() {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<float>;
    Engine& engine = Engine::Instance();
    Display& display = Display::Instance();

    Clock::time_point previous = Clock::now();
    while (!engine.IsQuitting() && display.PumpEvents()) {
        const Clock::time_point start = Clock::now();
        const float elapsed = Seconds(start - previous).count();
        previous = start;

        engine.Step(std::min(elapsed, kMaxFrameSeconds), elapsed);
        Guarded("Display::Present", [&] { display.Present(); });

        if (const int cap = display.FrameCap(); cap > 0) {
            std::this_thread::sleep_until(start + std::chrono::nanoseconds(std::nano::den / cap));
        }
    }
    engine.Quit();
}

}  // namespace engine
