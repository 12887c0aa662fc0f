#include "engine/system/Graphics.h"

#undef NOGDI  // EnumDisplayDevices needs these declarations
#include <windows.h>

#include "Zevrin.CoreModule/Paths.h"

namespace engine {

uint32_t Graphics::WindowFlags() {
    return 0;  // SDL prefers Direct3D. Over Remote Desktop and in virtual machines, there is often no OpenGL.
}

float Graphics::WindowScale() {
    return static_cast<float>(GetDpiForSystem()) / USER_DEFAULT_SCREEN_DPI;
}

std::string Graphics::AdapterName() {
    DISPLAY_DEVICEW adapter{.cb = sizeof adapter};
    for (DWORD index = 0; EnumDisplayDevicesW(nullptr, index, &adapter, 0); ++index) {
        if (adapter.StateFlags & DISPLAY_DEVICE_PRIMARY_DEVICE) return zevrin::Paths::FromNative(adapter.DeviceString);
    }
    return "an unknown adapter";
}

// Each change of vertical sync resets Direct3D, which stops the picture for about a second.
const bool Graphics::kVsyncNeedsFocus = false;

// A hidden window is enough to draw without a display.
const char* const Graphics::kOffscreenVideo = "";
const char* const Graphics::kOffscreenRenderer = "opengl";

}  // namespace engine
