#pragma once

#include <functional>

namespace engine {

/// Windows keeps the thread busy while the player drags the window's title bar or border. During this time, the object
/// calls `frame` regularly, so that the game goes on. Does nothing on other systems.
class WindowDrag {
public:
    explicit WindowDrag(std::function<void()> frame);
    ~WindowDrag();
    WindowDrag(const WindowDrag&) = delete;
    WindowDrag& operator=(const WindowDrag&) = delete;
};

}  // namespace engine
