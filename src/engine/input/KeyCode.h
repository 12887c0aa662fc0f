#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

/// Keys and mouse buttons. A key that types a character has the lower-case ASCII code of that character.
enum class KeyCode : int32_t {
    // clang-format off
    None = 0, Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32,
    Digit0 = '0', Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    BackQuote = '`',
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Up = 273, Down, Right, Left, Insert, Home, End, PageUp, PageDown,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Shift = 304, Control = 306, Alt = 308,  // the left or the right key
    Mouse0 = 323, Mouse1, Mouse2,           // left, right, middle
    // clang-format on
};

inline constexpr int kKeyCodeCount = int(KeyCode::Mouse2) + 1;

/// In a layout: an enumerator's name ("Escape", "F1", "Q") or a digit ("1").
void ParseValue(std::string_view name, KeyCode& value);

}  // namespace engine
