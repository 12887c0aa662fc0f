#pragma once

#include <functional>

namespace engine {

/// Calls `frame` regularly while the player moves or resizes the window, or has the menu of its title bar open. Without
/// this, the game would stand still, because Windows blocks the main loop. Does nothing on other systems.
class WindowDrag {
public:
    explicit WindowDrag(std::function<void()> frame);
    ~WindowDrag();
    WindowDrag(const WindowDrag&) = delete;
    WindowDrag& operator=(const WindowDrag&) = delete;
};

}  // namespace engine
