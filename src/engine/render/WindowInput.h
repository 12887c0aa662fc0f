#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/Math.h"

union SDL_Event;

namespace engine {

struct WindowMetrics {
    Vec2 size;      ///< in pixels
    float density;  ///< pixels per desktop unit
};

/// Connects a window to Input: its events, its input method and the clipboard.
class WindowInput {
public:
    WindowInput();
    WindowInput(const WindowInput&) = delete;
    WindowInput& operator=(const WindowInput&) = delete;

    void Translate(const SDL_Event& event, const WindowMetrics& metrics);
    /// Turns the input method on or off and positions it, as requested through Input.
    void FollowTextInput(const WindowMetrics& metrics);

private:
    void TranslateText(const char* text);
    void TranslateFinger(const SDL_Event& event, Vec2 screenSize);

    std::vector<std::optional<int64_t>> fingers;  ///< the device's finger id for each pointer id in use
    std::optional<Rect> textArea;
    int textInputStops = 0;
    bool isKeyTyping = false;  ///< a key was pressed, and since then neither text nor a release arrived
};

}  // namespace engine
