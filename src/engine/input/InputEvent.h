#pragma once

#include <string>

#include "engine/input/KeyCode.h"
#include "engine/scene/Math.h"

namespace engine {

enum class MouseButton { Left, Right, Middle };

/// The pointer id of the mouse. Fingers count from 0, and a lifted finger's id is used again.
inline constexpr int kMousePointer = -1;

/// One thing that the player did.
struct InputEvent {
    enum class Type {
        PointerDown,    ///< pointer, button, position
        PointerMove,    ///< pointer, position
        PointerUp,      ///< pointer, button, position
        PointerCancel,  ///< as PointerUp, but the window lost the focus: ends the press without a click
        Wheel,          ///< position, wheel
        KeyDown,        ///< key, modifiers; comes again, with `repeat`, while the key is held
        KeyUp,          ///< key, modifiers
        Text,           ///< text: typed, or committed by the input method
        Composition,    ///< text, caret: what the input method has so far; empty when it is done
    };

    Type type = Type::PointerMove;
    int pointer = kMousePointer;
    MouseButton button = MouseButton::Left;  ///< Left for a finger
    Vec2 position{};                         ///< screen pixels, from the bottom left
    Vec2 wheel{};                            ///< notches; +y is away from the player
    KeyCode key = KeyCode::None;
    // Filled in by Input from the keys held.
    bool repeat = false;
    bool shift = false;
    bool control = false;
    std::string text{};
    int caret = 0;  ///< in code points
};

}  // namespace engine
