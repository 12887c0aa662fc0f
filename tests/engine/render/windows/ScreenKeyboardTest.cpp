/*
 * Posts the window messages that Windows sends for a screen keyboard to an SDL window, runs one
 * engine step and checks the input events that come out. A real F1 is held down around the
 * characters, so the expected list shows both that true keys still arrive and that characters
 * arrive only as text.
 */
#include <SDL.h>
#include <gtest/gtest.h>
#include <windows.h>

#include <string>
#include <string_view>

#include "engine/input/Input.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "engine/system/Graphics.h"

namespace engine {
namespace {

// SDL would take the lower byte of a character for the number of a key. For ！ this is Escape, and for 主 it is F1.
TEST(ScreenKeyboardTest, ItsTextPressesNoKeyAndAPasswordAcceptsIt) {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, Graphics::kOffscreenVideo, SDL_HINT_OVERRIDE);
    Display::Instance().OpenWindow({.title = "screen keyboard", .vsync = false});
    Input::StartTextInput({});
    const auto post = [](UINT message, WPARAM key, int code) {
        // The title must match the one given to OpenWindow. For VK_PACKET the upper word of the
        // LPARAM holds a UTF-16 character; for other keys its lower byte is the scan code.
        PostMessageW(FindWindowW(nullptr, L"screen keyboard"), message, key, LPARAM(code) << 16);
        Display::Instance().PumpEvents();
    };
    // Equals the low byte of 主, U+4E3B.
    constexpr int kCodeOfF1 = 0x3b;
    post(WM_KEYDOWN, VK_F1, kCodeOfF1);
    for (const wchar_t character : std::wstring_view(L"1a！主")) {
        post(WM_KEYDOWN, VK_PACKET, character);
        post(WM_KEYUP, VK_PACKET, character);
    }
    post(WM_KEYUP, VK_F1, kCodeOfF1);
    Engine::Instance().Step(0.01f);

    std::string events;
    for (const InputEvent& event : Input::Events()) {
        if (event.type == InputEvent::Type::KeyDown) events += "press " + std::to_string(int(event.key)) + " ";
        if (event.type == InputEvent::Type::Composition && !event.text.empty()) events += "compose ";
        if (event.type == InputEvent::Type::Text) events += event.text + " ";
    }
    EXPECT_EQ(events, "press " + std::to_string(int(KeyCode::F1)) + " 1 a compose ！ compose 主 ");
    EXPECT_FALSE(Input::GetKey(KeyCode::F1));
}

}  // namespace
}  // namespace engine
