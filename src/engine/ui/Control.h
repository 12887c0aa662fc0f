#pragma once

#include "engine/ui/BoxPart.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

class Control;

/// Raised by each click that a control takes.
struct ControlClicked {
    Control& control;
};

/// What the player operates. It shades its node and all beneath it while hovered, pressed or disabled. A disabled
/// control still keeps the pointer from what lies behind it. Overrides of the handlers call these.
class Control : public BoxPart, public PressHandler, public HoverHandler {
public:
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    /// Held down, with the pointer still on it.
    bool IsPressed() const { return interactable_ && presses_ > 0 && hovers_ > 0; }
    bool IsHovered() const { return hovers_ > 0; }

    void OnPointerDown(const PointerEvent&) override { ++presses_; }
    void OnPointerUp(const PointerEvent&) override { presses_ = presses_ > 0 ? presses_ - 1 : 0; }
    void OnPointerEnter(const PointerEvent&) override { ++hovers_; }
    void OnPointerExit(const PointerEvent&) override { hovers_ = hovers_ > 0 ? hovers_ - 1 : 0; }
    void BeginPaint(Painter& painter) override;

    /// False leaves out the hovered and pressed looks.
    bool shaded = true;

protected:
    /// Whether a click does anything, which is then made known.
    bool TakeClick();

private:
    bool interactable_ = true;
    int presses_ = 0;
    int hovers_ = 0;
};

}  // namespace engine
