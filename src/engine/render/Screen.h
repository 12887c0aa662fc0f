#pragma once

#include <array>

#include "engine/scene/Math.h"

namespace engine {

/// The area on which the client draws, with or without a window. All screen points are in its pixels, from the bottom
/// left with y up. On a high-density display, it has more pixels than the desktop's units suggest.
class Screen {
public:
    static constexpr int kDefaultWidth = 1280;
    static constexpr int kDefaultHeight = 720;
    /// The highest frame rate of each quality level. A display with vertical sync can exceed the last one.
    static constexpr std::array kFrameRates{30, 40, 50, 60, 90, 120};

    static int Width();
    static int Height();
    static Vec2 Size();
    static float Aspect();

    static bool IsFullScreen();
    /// Sets the size of the screen. An open window is limited to the free area of the desktop. In full screen, it gets
    /// the desktop's size.
    static void SetResolution(int width, int height, bool fullScreen = false);
    /// Returns the size in pixels of the largest window that fits on the desktop. Without a window, each side is
    /// Bitmap::kMaxSide.
    static Vec2 Room();
    static void SetNeverSleep(bool neverSleep);

    /// An index into kFrameRates. The default is the last one.
    static int QualityLevel();
    static void SetQualityLevel(int level);
};

}  // namespace engine
