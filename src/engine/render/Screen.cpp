#include "engine/render/Screen.h"

#include <algorithm>

#include "engine/render/Display.h"
#include "engine/render/Window.h"

namespace engine {

int Screen::Width() {
    return Display::Instance().width;
}

int Screen::Height() {
    return Display::Instance().height;
}

Vec2 Screen::Size() {
    const Display& display = Display::Instance();
    return {float(display.width), float(display.height)};
}

float Screen::Aspect() {
    const Vec2 size = Size();
    return size.x / size.y;
}

bool Screen::IsFullScreen() {
    return Display::Instance().fullScreen;
}

void Screen::SetResolution(int width, int height, bool fullScreen) {
    Display& display = Display::Instance();
    display.fullScreen = fullScreen;
    display.width = std::clamp(width, 1, Bitmap::kMaxSide);
    display.height = std::clamp(height, 1, Bitmap::kMaxSide);
    if (!display.window) return;
    display.window->Resize(display.width, display.height, fullScreen);
    display.FollowWindowSize();
}

Vec2 Screen::Room() {
    const Display& display = Display::Instance();
    return display.window ? display.window->Room() : Vec2(Bitmap::kMaxSide);
}

void Screen::SetNeverSleep(bool neverSleep) {
    Display::Instance().neverSleep = neverSleep;
}

int Screen::QualityLevel() {
    return Display::Instance().qualityLevel;
}

void Screen::SetQualityLevel(int level) {
    Display::Instance().qualityLevel = std::clamp(level, 0, int(kFrameRates.size()) - 1);
}

}  // namespace engine
