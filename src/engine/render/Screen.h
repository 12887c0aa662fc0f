#pragma once

#include "engine/scene/Math.h"

namespace engine {

/// The surface that the client draws on, with or without a window. Screen points everywhere are in its pixels, from
/// the bottom left, y up; on a dense display there are more of them than the desktop's units suggest.
class Screen {
public:
    static constexpr int kDefaultWidth = 1280;
    static constexpr int kDefaultHeight = 720;
    static constexpr int kQualityLevelCount = 6;

    static int Width();
    static int Height();
    static Vec2 Size();
    static float Aspect();

    static bool IsFullScreen();
    /// Without a window the size holds at once. A window follows as far as the desktop lets it; in full screen it
    /// takes the desktop's size.
    static void SetResolution(int width, int height, bool fullScreen = false);
    static void SetNeverSleep(bool neverSleep);

    /// 0 (lowest) to kQualityLevelCount - 1, the default. The lowest two levels keep to 30 frames a second.
    static int QualityLevel();
    static void SetQualityLevel(int level);
};

}  // namespace engine
