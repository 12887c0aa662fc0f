#pragma once

#include "engine/ui/BoxPart.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

class Control;

/// Raised for each click that a control accepts.
struct ControlClicked {
    Control& control;
};

/// Base class of interactive elements. Tints its subtree while it is hovered, pressed or disabled. A disabled control
/// still blocks the pointer. Overrides of the pointer handlers must call the base version.
class Control : public BoxPart, public PressHandler, public HoverHandler {
public:
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    /// Whether the control is held down and under the pointer. False while the control is not interactable.
    bool IsPressed() const { return interactable_ && presses_ > 0 && hovers_ > 0; }
    bool IsHovered() const { return hovers_ > 0; }

    void OnPointerDown(const PointerEvent&) override { ++presses_; }
    void OnPointerUp(const PointerEvent&) override { presses_ = presses_ > 0 ? presses_ - 1 : 0; }
    void OnPointerEnter(const PointerEvent&) override { ++hovers_; }
    void OnPointerExit(const PointerEvent&) override { hovers_ = hovers_ > 0 ? hovers_ - 1 : 0; }
    void BeginPaint(Painter& painter) override;

    /// Whether the control is tinted while it is hovered or pressed.
    bool shaded = true;

protected:
    /// Returns whether the control accepts a click. If so, raises ControlClicked.
    bool TakeClick();

private:
    bool interactable_ = true;
    int presses_ = 0;
    int hovers_ = 0;
};

}  // namespace engine
