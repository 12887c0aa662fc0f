#include "engine/render/WindowInput.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

KeyCode ToKeyCode(SDL_Keycode key) {
    if (key > 0 && key <= int(KeyCode::Delete)) return KeyCode(key);
    if (key >= SDLK_F1 && key <= SDLK_F12) return KeyCode(int(KeyCode::F1) + key - SDLK_F1);
    switch (key) {
        case SDLK_KP_ENTER: return KeyCode::Return;
        case SDLK_UP: return KeyCode::Up;
        case SDLK_DOWN: return KeyCode::Down;
        case SDLK_RIGHT: return KeyCode::Right;
        case SDLK_LEFT: return KeyCode::Left;
        case SDLK_INSERT: return KeyCode::Insert;
        case SDLK_HOME: return KeyCode::Home;
        case SDLK_END: return KeyCode::End;
        case SDLK_PAGEUP: return KeyCode::PageUp;
        case SDLK_PAGEDOWN: return KeyCode::PageDown;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return KeyCode::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return KeyCode::Control;
        case SDLK_LALT:
        case SDLK_RALT: return KeyCode::Alt;
        default: return KeyCode::None;
    }
}

std::optional<MouseButton> ToMouseButton(Uint8 button) {
    switch (button) {
        case SDL_BUTTON_LEFT: return MouseButton::Left;
        case SDL_BUTTON_RIGHT: return MouseButton::Right;
        case SDL_BUTTON_MIDDLE: return MouseButton::Middle;
        default: return std::nullopt;
    }
}

Vec2 ToScreen(int x, int y, const WindowMetrics& metrics) {
    return {float(x) * metrics.density, metrics.size.y - float(y) * metrics.density};
}

bool IsModifier(SDL_Keycode key) {
    return key >= SDLK_LCTRL && key <= SDLK_RGUI;
}

/// Whether one key press can type `text`. A keyboard layout types one character per key press, and no Chinese
/// characters.
bool IsTypeable(std::string_view text) {
    constexpr char32_t kFirstEastAsian = 0x3000;
    size_t end = 0;
    return zevrin::NextCodePoint(text, end) < kFirstEastAsian && end == text.size();
}

/// Whether `text` may come from a keyboard on the screen, which sends letters without key presses.
bool IsFromScreenKeyboard(std::string_view text) {
    return text.size() == 1 && SDL_HasScreenKeyboardSupport();
}

std::string TakeText(char* text) {
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

}  // namespace

WindowInput::WindowInput() {
    // SDL starts with the input method enabled, which would consume the keys of the skill bar.
    SDL_StopTextInput();
    Input::UseClipboard([] { return TakeText(SDL_GetClipboardText()); },
                        [](const std::string& text) { SDL_SetClipboardText(text.c_str()); });
}

void WindowInput::Translate(const SDL_Event& event, const WindowMetrics& metrics) {
    switch (event.type) {
        case SDL_MOUSEMOTION: Input::FeedPointerMove(ToScreen(event.motion.x, event.motion.y, metrics)); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (const auto button = ToMouseButton(event.button.button)) {
                const auto feed = event.type == SDL_MOUSEBUTTONDOWN ? Input::FeedPointerDown : Input::FeedPointerUp;
                feed(ToScreen(event.button.x, event.button.y, metrics), *button, kMousePointer);
            }
            break;
        case SDL_MOUSEWHEEL:
            Input::FeedWheel(ToScreen(event.wheel.mouseX, event.wheel.mouseY, metrics),
                             {event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: TranslateFinger(event, metrics.size); break;
        case SDL_KEYDOWN:
            isKeyTyping = !IsModifier(event.key.keysym.sym);
            Input::FeedKeyDown(ToKeyCode(event.key.keysym.sym));
            break;
        case SDL_KEYUP:
            isKeyTyping = false;
            Input::FeedKeyUp(ToKeyCode(event.key.keysym.sym));
            break;
        case SDL_TEXTINPUT: TranslateText(event.text.text); break;
        case SDL_TEXTEDITING: Input::FeedComposition(event.edit.text, event.edit.start); break;
        case SDL_TEXTEDITING_EXT: Input::FeedComposition(TakeText(event.editExt.text), event.editExt.start); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                fingers.clear();
                Input::FeedFocusLost();
            } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED && !textArea) {
                SDL_StopTextInput();  // has no effect on Windows while the window lacks the focus
            }
            break;
        default: break;
    }
}

void WindowInput::TranslateText(const char* text) {
    // An input method may deliver text that it has not shown as a composition, such as ！ for !. Report a composition
    // for that text too. A key press before the text does not prove that the player typed it, because input methods of
    // the X server do not suppress the key press.
    const bool isTyped = std::exchange(isKeyTyping, false) ? IsTypeable(text) : IsFromScreenKeyboard(text);
    if (!isTyped) Input::FeedComposition(text, 0);
    Input::FeedText(text);
}

void WindowInput::TranslateFinger(const SDL_Event& event, Vec2 screenSize) {
    const SDL_TouchFingerEvent& touch = event.tfinger;
    // A touch pad also reports fingers, but they only move the mouse pointer.
    if (SDL_GetTouchDeviceType(touch.touchId) > SDL_TOUCH_DEVICE_DIRECT) return;

    auto finger = std::find(fingers.begin(), fingers.end(), touch.fingerId);
    if (finger == fingers.end()) {
        if (event.type != SDL_FINGERDOWN) return;
        finger = std::find(fingers.begin(), fingers.end(), std::nullopt);
        if (finger == fingers.end()) finger = fingers.emplace(finger);
        *finger = touch.fingerId;
    }
    const int pointer = int(finger - fingers.begin());
    const Vec2 position{touch.x * screenSize.x, (1 - touch.y) * screenSize.y};
    if (event.type == SDL_FINGERDOWN) {
        Input::FeedPointerDown(position, MouseButton::Left, pointer);
    } else if (event.type == SDL_FINGERMOTION) {
        Input::FeedPointerMove(position, pointer);
    } else {
        Input::FeedPointerUp(position, MouseButton::Left, pointer);
        finger->reset();
    }
}

void WindowInput::FollowTextInput(const WindowMetrics& metrics) {
    const std::optional<Rect> area = Input::TextInputArea();
    // If another field has started text input since the last frame, stop the input method first. Otherwise, the new
    // field would get the text that was being composed in the old one.
    if (std::exchange(textInputStops, Input::TextInputStops()) != Input::TextInputStops() && textArea) {
        SDL_StopTextInput();
        textArea.reset();
    }
    if (area && !textArea) SDL_StartTextInput();
    if (area && (!textArea || area->x != textArea->x || area->y != textArea->y)) {
        const auto units = [&](float pixels) { return int(pixels / metrics.density); };
        const SDL_Rect rect{units(area->x), units(metrics.size.y - area->y - area->height), units(area->width),
                            units(area->height)};
        SDL_SetTextInputRect(&rect);
    }
    textArea = area;
}

}  // namespace engine
