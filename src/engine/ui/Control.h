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
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool interactable) { this->interactable = interactable; }
    /// Whether the control is held down and under the pointer. False while the control is not interactable.
    bool IsPressed() const { return interactable && presses > 0 && hovers > 0; }
    bool IsHovered() const { return hovers > 0; }

    void OnPointerDown(const PointerEvent&) override { ++presses; }
    void OnPointerUp(const PointerEvent&) override { presses = presses > 0 ? presses - 1 : 0; }
    void OnPointerEnter(const PointerEvent&) override { ++hovers; }
    void OnPointerExit(const PointerEvent&) override { hovers = hovers > 0 ? hovers - 1 : 0; }
    void BeginPaint(Painter& painter) override;

    /// Whether the control is tinted while it is hovered or pressed.
    bool shaded = true;

protected:
    /// Returns whether the control accepts a click. If so, raises ControlClicked.
    bool TakeClick();

private:
    bool interactable = true;
    int presses = 0;
    int hovers = 0;
};

}  // namespace engine
