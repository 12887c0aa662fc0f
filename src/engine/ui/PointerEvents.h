#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/input/InputEvent.h"
#include "engine/scene/Math.h"

namespace engine {

class Node;

/// The state of the mouse or of one finger. Positions are screen pixels; Box::ScreenToLocal converts them.
struct PointerEvent {
    int pointer = kMousePointer;
    /// The router only sends Left. The others are for code that polls the mouse and builds an event of its own.
    MouseButton button = MouseButton::Left;
    /// The same for every event from one press to its release, and for no other.
    int pressId = 0;
    Vec2 position{};
    Vec2 delta{};  ///< since this pointer's last event
    Vec2 pressPosition{};
    Vec2 wheel{};
    /// 2 for the second press of a double click, and so on.
    int clickCount = 0;
    bool dragging = false;
    /// The topmost thing under the pointer, which may lie beneath the node that handles the event.
    zevrin::Ref<Node> hit;
};

// A component hears the pointer by deriving from these. An event starts at the node that was hit and goes up to the
// first node with an enabled handler of its kind; every such handler on that node hears it. Only the left mouse button
// and fingers press.

/// Every down is followed by one up: on release, wherever that is, or when another node takes the press as a drag.
class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}

protected:
    ~PressHandler() = default;
};

/// Pressed and released over the same node, with no drag in between. Comes after the up.
class ClickHandler {
public:
    virtual void OnPointerClick(const PointerEvent& event) = 0;
    /// Whether clicks that order something may follow one another as fast as those of a double click. Most must not.
    virtual bool TakesQuickOrders() const { return false; }

protected:
    ~ClickHandler() = default;
};

/// Unlike the others, these reach every ancestor of the node hit. A finger enters as it lands and exits as it lifts.
class HoverHandler {
public:
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}

protected:
    ~HoverHandler() = default;
};

/// A press that has moved further than the drag threshold. The end comes after the up.
class DragHandler {
public:
    /// Asked as the drag is about to begin; false offers it to the ancestors.
    virtual bool TakesDrag(const PointerEvent&) const { return true; }
    /// True for a stick or a knob, which must follow the smallest movement.
    virtual bool DragsAtOnce() const { return false; }
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent&) {}

protected:
    ~DragHandler() = default;
};

class WheelHandler {
public:
    virtual void OnWheel(const PointerEvent& event) = 0;

protected:
    ~WheelHandler() = default;
};

/// Takes the focus when pressed, and loses it at a press anywhere else.
class FocusHandler {
public:
    virtual void OnFocusGained() {}
    virtual void OnFocusLost() {}

protected:
    ~FocusHandler() = default;
};

}  // namespace engine
