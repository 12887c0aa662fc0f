#include "engine/render/MainLoop.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "engine/system/Sleep.h"
#include "engine/system/WindowDrag.h"

namespace engine {
namespace {

// The longest game time that one frame covers. After a stall, a longer step could move units through walls.
constexpr float kMaxFrameSeconds = 1.0f / 3;
/// The log names longer frames, because players report them as stutter.
constexpr float kSlowFrameSeconds = 1;

// While every frame calls HurryNextFrame, the loop shows a picture only after this many frames or after this time. It
// then also waits for the display, which saves processor time when the frames have little to do.
constexpr int kMaxFramesInPicture = 16;
constexpr auto kMaxTimeInPicture = std::chrono::milliseconds(12);

struct Pace : Singleton<Pace> {
    bool hurried = false;
};

}  // namespace

void HurryNextFrame() {
    Pace::Instance().hurried = true;
}

void RunMainLoop() {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<float>;
    Engine& engine = Engine::Instance();
    Display& display = Display::Instance();

    Clock::time_point previous = Clock::now();
    Clock::time_point shown = previous;
    int framesInPicture = 0;
    const auto runFrame = [&] {
        const Clock::time_point start = Clock::now();
        const float elapsed = Seconds(start - previous).count();
        previous = start;
        if (elapsed > kSlowFrameSeconds) zevrin::Logger::Warn("a frame took {0:F1} seconds", elapsed);

        engine.Step(std::min(elapsed, kMaxFrameSeconds), elapsed);
        const bool hurried = std::exchange(Pace::Instance().hurried, false);
        if (hurried && ++framesInPicture < kMaxFramesInPicture && Clock::now() - shown < kMaxTimeInPicture) return;
        Guarded("Display::Present", [&] { display.Present(); });

        if (const int cap = display.FrameCap(); cap > 0) {
            SleepUntil(start + std::chrono::nanoseconds(std::nano::den / cap));
        }
        shown = Clock::now();
        framesInPicture = 0;
    };
    const WindowDrag drag([&] {
        display.FollowWindowSize();
        runFrame();
    });
    while (!engine.IsQuitting() && display.PumpEvents()) runFrame();
    engine.Quit();
}

}  // namespace engine
