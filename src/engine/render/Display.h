#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/Bitmap.h"
#include "engine/render/DrawList.h"

namespace engine {

class Rasterizer;
class Window;

struct WindowOptions {
    std::string title;
    bool vsync = true;
};

/// Turns the scene into pictures. Stepping the engine draws nothing: the main loop calls Present after each step, and
/// a test asks for a draw list or a picture only when it wants one.
class Display : public zevrin::Singleton<Display> {
public:
    Display();
    ~Display();

    /// What draws the interface over the world.
    void SetInterfacePainter(std::function<void(DrawList&)> painter);

    /// The triangles of the scene as it stands now: each camera's world, then the interface. Rasterises nothing.
    const DrawList& BuildFrame();
    /// Builds a frame and rasterises it, off screen when no window is open.
    Bitmap Capture();
    void SaveScreenshot(const std::string& pngPath);

    /// Opens the resizable window at the screen's size. Throws when there is no display. One to a process.
    void OpenWindow(const WindowOptions& options);
    /// Why the program ends, in a box of the desktop's own where it has one. Closes every window.
    static void ShowFailure(const std::string& title, const std::string& reason);
    /// Hands what happened at the window to Input, and follows its size. False once the player has closed it.
    bool PumpEvents();
    /// Builds a frame and shows it in the window.
    void Present();
    /// The frames a second that the main loop keeps under.
    int FrameCap() const;

private:
    friend class Screen;

    void FollowWindowSize();

    int width;
    int height;
    bool fullScreen = false;
    bool neverSleep = false;
    int qualityLevel;
    Color32 background{};
    DrawList drawList;
    std::function<void(DrawList&)> interfacePainter;
    std::unique_ptr<Window> window;
    std::unique_ptr<Rasterizer> offscreen;
};

}  // namespace engine
