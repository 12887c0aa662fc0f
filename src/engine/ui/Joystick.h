#pragma once

#include "engine/ui/BoxPart.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// An on-screen joystick that fills its box. It follows the first pointer that presses it.
class Joystick : public BoxPart, public PressHandler, public DragHandler {
public:
    /// The pointer's offset from the centre divided by the radius, with a length of at most 1. Zero in the dead zone
    /// and after release.
    Vec2 Direction() const { return direction; }
    bool IsDragging() const { return direction != Vec2(0); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    bool DragsAtOnce() const override { return true; }
    void OnDrag(const PointerEvent& event) override;

    /// The visible stick, anchored at the centre.
    Ref<Box> knob;
    /// Fractions of the radius: the smallest offset that counts, and the largest offset of the knob.
    float deadZone = 0.15f;
    float knobRange = 0.6f;

protected:
    void OnDisable() override { LetGo(); }

private:
    float Radius() const;
    void Tilt(Vec2 direction);
    void LetGo();

    int pressId = 0;
    Vec2 direction{0};
};

}  // namespace engine
