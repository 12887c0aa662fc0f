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

/// Draws the scene. Stepping the engine draws nothing: the main loop calls Present, and a test only requests a draw
/// list or an image when it needs one.
class Display : public zevrin::Singleton<Display> {
public:
    Display();
    ~Display();

    /// Sets the function that draws the UI over the world.
    void SetInterfacePainter(std::function<void(DrawList&)> painter);

    /// Returns the triangles of the present scene: the world of each camera, then the interface. Does not rasterise
    /// them.
    const DrawList& BuildFrame();
    /// Builds a frame and rasterises it. Works without a window.
    Bitmap Capture();
    void SaveScreenshot(const std::string& pngPath);

    /// Opens a resizable window with the screen's size. Throws when there is no display. A process can have only one
    /// window.
    void OpenWindow(const WindowOptions& options);
    /// Shows why the program ends, in a message box of the desktop if there is a desktop. Closes all windows.
    static void ShowFailure(const std::string& title, const std::string& reason);
    /// Passes the window's events to Input, and updates the screen's size. Returns false after the player has closed
    /// the window.
    bool PumpEvents();
    /// Updates the screen's size. PumpEvents does this, too.
    void FollowWindowSize();
    /// Builds a frame and shows it in the window. Does nothing without a window, or while it is minimised.
    void Present();
    /// The upper limit of the main loop's frame rate.
    int FrameCap() const;

private:
    friend class Screen;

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
