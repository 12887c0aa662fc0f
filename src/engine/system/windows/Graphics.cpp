#include "engine/system/Graphics.h"

#include <windows.h>

namespace engine {

uint32_t Graphics::WindowFlags() {
    return 0;  // SDL prefers Direct3D. Over Remote Desktop and in virtual machines, there is often no OpenGL.
}

float Graphics::WindowScale() {
    return static_cast<float>(GetDpiForSystem()) / USER_DEFAULT_SCREEN_DPI;
}

// Each change of vertical sync resets Direct3D, which stops the picture for about a second.
const bool Graphics::kVsyncNeedsFocus = false;

// A hidden window is enough to draw without a display.
const char* const Graphics::kOffscreenVideo = "";
const char* const Graphics::kOffscreenRenderer = "opengl";

}  // namespace engine
