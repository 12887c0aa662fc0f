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

/// Raw input. A window or a test feeds it at any time; what was fed takes effect at the start of the next frame and
/// stays the same throughout that frame.
class Input {
public:
    /// This frame's events, oldest first.
    static std::span<const InputEvent> Events();

    /// Mouse buttons are keys too. A key pressed and released within one frame is down and up in it, but not held.
    static bool GetKey(KeyCode key);
    static bool GetKeyDown(KeyCode key);
    static bool GetKeyUp(KeyCode key);
    /// Whether any key or mouse button is held or went down in this frame.
    static bool AnyKey();
    /// In this frame. All that was held has been released, but nobody has let go of it.
    static bool LostFocus();

    /// The left button also answers for the first finger.
    static bool GetMouseButton(MouseButton button);
    static bool GetMouseButtonDown(MouseButton button);
    static bool GetMouseButtonUp(MouseButton button);
    /// Where the mouse, or the first finger, was last.
    static Vec2 MousePosition();
    static Vec2 MouseDelta();
    /// The fingers on the screen, and those lifted in this frame, in the order in which they came down.
    static std::span<const Touch> Touches();

    /// Turns typing and the input method on. `caretArea`, in screen pixels, is where its candidates should appear.
    static void StartTextInput(const Rect& caretArea);
    /// Also abandons what is being composed.
    static void StopTextInput();
    /// Empty while nothing is being typed into.
    static std::optional<Rect> TextInputArea();
    /// How often text input has been stopped: one field may take over from another within a frame.
    static int TextInputStops();
    /// Whether something was being typed into as the frame began, so that this frame's keys were meant for that.
    static bool IsFrameTyped();

    /// The desktop's clipboard while a window is open, else one that belongs to this runtime.
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    // Feeding.
    static void Feed(InputEvent event);
    static void FeedPointerDown(Vec2 position, MouseButton button = MouseButton::Left, int pointer = kMousePointer);
    static void FeedPointerMove(Vec2 position, int pointer = kMousePointer);
    static void FeedPointerUp(Vec2 position, MouseButton button = MouseButton::Left, int pointer = kMousePointer);
    static void FeedWheel(Vec2 position, Vec2 notches);
    static void FeedKeyDown(KeyCode key);
    static void FeedKeyUp(KeyCode key);
    static void FeedText(std::string text);
    static void FeedComposition(std::string text, int caret);
    /// Releases every key and cancels every press, since their real releases will go to another window.
    static void FeedFocusLost();

    /// How the window lends the desktop's clipboard.
    static void UseClipboard(std::string (*read)(), void (*write)(const std::string&));
};

}  // namespace engine
