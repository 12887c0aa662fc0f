#include <cstdio>
#include <exception>

#include "Zevrin.CoreModule/Runtime.h"
#include "app/AppInitialization.h"
#include "engine/audio/Mixer.h"
#include "engine/render/Display.h"
#include "engine/render/MainLoop.h"
#include "engine/system/Device.h"
#include "engine/system/Platform.h"

int main() {
    using namespace engine;
    try {
        const zevrin::Runtime runtime;
        Platform::Instance().browser = OpenInDesktopBrowser;
        Device::Instance().launcher = LaunchProgram;
        // Opens the window first, because the stored resolution is fitted to it.
        Display::Instance().OpenWindow({.title = "Tyrsk"});
        tyrsk::AppInitialization::Launch();
        Mixer::Instance().OpenDevice();
        RunMainLoop();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "tyrsk: %s\n", error.what());
        Display::ShowFailure("Tyrsk", error.what());
        return 1;
    }
}
