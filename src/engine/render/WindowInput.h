#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/Math.h"

union SDL_Event;

namespace engine {

struct WindowMetrics {
    Vec2 size;      ///< in pixels
    float density;  ///< pixels to the desktop's unit
};

/// Connects a window to Input: its events, its input method and the clipboard.
class WindowInput {
public:
    WindowInput();
    WindowInput(const WindowInput&) = delete;
    WindowInput& operator=(const WindowInput&) = delete;

    void Translate(const SDL_Event& event, const WindowMetrics& metrics);
    /// Turns the input method on or off and places it, as Input was asked to.
    void FollowTextInput(const WindowMetrics& metrics);

private:
    void TranslateText(const char* text);
    void TranslateFinger(const SDL_Event& event, Vec2 screenSize);

    std::vector<std::optional<int64_t>> fingers;  ///< the device's id for each pointer id in use
    std::optional<Rect> textArea;
    int textInputStops = 0;
    bool isKeyTyping = false;  ///< the last key event was a press whose text has not arrived yet
};

}  // namespace engine
