#pragma once

#include <optional>
#include <span>
#include <string>

#include "engine/input/InputEvent.h"

namespace engine {

struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended };

    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position{};
    Vec2 delta{};  ///< since the last frame
};

/// The state of the mouse, the fingers and the keyboard. A window or a test may feed events at any time. They take
/// effect at the start of the next frame. During a frame, the state does not change.
class Input {
public:
    /// This frame's events, oldest first.
    static std::span<const InputEvent> Events();

    /// These also work for mouse buttons. If a key is pressed and released within one frame, GetKeyDown and GetKeyUp
    /// return true, but GetKey returns false.
    static bool GetKey(KeyCode key);
    static bool GetKeyDown(KeyCode key);
    static bool GetKeyUp(KeyCode key);
    /// Whether any key or mouse button is held or went down in this frame.
    static bool AnyKey();
    /// Whether the window lost the focus in this frame. All keys then count as released, although the player may still
    /// hold them.
    static bool LostFocus();

    /// For the left button, these also return true for the first finger on the screen.
    static bool GetMouseButton(MouseButton button);
    static bool GetMouseButtonDown(MouseButton button);
    static bool GetMouseButtonUp(MouseButton button);
    /// The last position of the mouse or the first finger.
    static Vec2 MousePosition();
    static Vec2 MouseDelta();
    /// The fingers on the screen, and those lifted in this frame, in the order in which they touched it.
    static std::span<const Touch> Touches();

    /// Enables typing and the input method, which shows its suggestions at `caretArea` (in screen pixels).
    static void StartTextInput(const Rect& caretArea);
    /// Disables typing and the input method, and discards the text that is being composed.
    static void StopTextInput();
    /// The caret area of the active text input, or nothing when there is none.
    static std::optional<Rect> TextInputArea();
    /// Counts the calls of StopTextInput. A change shows that text input was stopped, even if another field has started
    /// it again in the same frame.
    static int TextInputStops();
    /// Whether text input was active when the frame began. If so, the keys of this frame were meant for a text field.
    static bool IsFrameTyped();

    /// The desktop's clipboard while a window is open, otherwise one that belongs to this Runtime.
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    // For windows and tests: these add events.
    static void Feed(InputEvent event);
    static void FeedPointerDown(Vec2 position, MouseButton button = MouseButton::Left, int pointer = kMousePointer);
    static void FeedPointerMove(Vec2 position, int pointer = kMousePointer);
    static void FeedPointerUp(Vec2 position, MouseButton button = MouseButton::Left, int pointer = kMousePointer);
    static void FeedWheel(Vec2 position, Vec2 notches);
    static void FeedKeyDown(KeyCode key);
    static void FeedKeyUp(KeyCode key);
    static void FeedText(std::string text);
    static void FeedComposition(std::string text, int caret);
    /// Releases all keys and cancels all presses, because their real releases will go to another window.
    static void FeedFocusLost();

    /// Sets the functions that access the desktop's clipboard.
    static void UseClipboard(std::string (*read)(), void (*write)(const std::string&));
};

}  // namespace engine
