#pragma once

#include <memory>

#include "engine/render/Display.h"
#include "engine/render/Rasterizer.h"
#include "engine/render/WindowInput.h"

namespace engine {

/// The desktop window. Display is its only user.
class Window {
public:
    /// The size is in the desktop's units. Throws when there is no display.
    Window(const WindowOptions& options, int width, int height, bool fullScreen);
    ~Window();
    static void ShowFailure(const std::string& title, const std::string& reason);

    Rasterizer& GetRasterizer() { return *rasterizer; }
    bool IsMinimized() const;
    bool HasFocus() const;
    /// The largest size, in pixels, that the desktop has room for beside its bars and the window's own.
    Vec2 Room() const;
    /// The size is in pixels, and cut to the room that there is.
    void Resize(int width, int height, bool fullScreen);
    void SetNeverSleep(bool neverSleep);

    /// False once the player has asked to close it.
    bool PumpEvents();

private:
    WindowMetrics Metrics() const;

    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window;
    std::unique_ptr<Rasterizer> rasterizer;
    WindowInput input;
    bool vsync;
    bool closed = false;
};

}  // namespace engine
