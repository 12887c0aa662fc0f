#pragma once

#include <array>

#include "engine/scene/Math.h"

namespace engine {

/// The surface that the client draws on, with or without a window. Screen points everywhere are in its pixels, from
/// the bottom left, y up; on a dense display there are more of them than the desktop's units suggest.
class Screen {
public:
    static constexpr int kDefaultWidth = 1280;
    static constexpr int kDefaultHeight = 720;
    /// The frames a second that each quality level allows.
    static constexpr std::array kFrameRates{30, 40, 50, 60, 90, 120};

    static int Width();
    static int Height();
    static Vec2 Size();
    static float Aspect();

    static bool IsFullScreen();
    /// Cut to what the desktop has room for. A window follows as far as the desktop lets it; in full screen it takes
    /// the desktop's size.
    static void SetResolution(int width, int height, bool fullScreen = false);
    /// The largest window that the desktop has room for; as good as boundless until one is open.
    static Vec2 Room();
    static void SetNeverSleep(bool neverSleep);

    /// An index of kFrameRates, by default the last.
    static int QualityLevel();
    static void SetQualityLevel(int level);
};

}  // namespace engine
