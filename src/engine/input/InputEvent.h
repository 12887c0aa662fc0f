#pragma once

#include <string>

#include "engine/input/KeyCode.h"
#include "engine/scene/Math.h"

namespace engine {

enum class MouseButton { Left, Right, Middle };

/// The pointer id of the mouse. Fingers have ids from 0. The id of a lifted finger is reused.
inline constexpr int kMousePointer = -1;

/// One action of the player with the mouse, a finger or the keyboard.
struct InputEvent {
    enum class Type {
        PointerDown,    ///< uses pointer, button, position
        PointerMove,    ///< uses pointer, position
        PointerUp,      ///< uses pointer, button, position
        PointerCancel,  ///< like PointerUp, but caused by a loss of the window's focus: ends the press without a click
        Wheel,          ///< uses position, wheel
        KeyDown,        ///< uses key, modifiers; reported again, with `repeat`, while the key is held
        KeyUp,          ///< uses key, modifiers
        Text,           ///< uses text, which was typed or committed by the input method
        Composition,    ///< uses text, caret: the text that the input method is composing; empty when it has finished
    };

    Type type = Type::PointerMove;
    int pointer = kMousePointer;
    MouseButton button = MouseButton::Left;  ///< Left for a finger
    Vec2 position{};                         ///< screen pixels, from the bottom left
    Vec2 wheel{};                            ///< notches; +y is a turn away from the player
    KeyCode key = KeyCode::None;
    // Input sets `repeat`, `shift` and `control` according to the keys that are held.
    bool repeat = false;
    bool shift = false;
    bool control = false;
    std::string text{};
    int caret = 0;  ///< in code points
};

}  // namespace engine
