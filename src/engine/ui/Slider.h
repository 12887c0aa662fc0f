#pragma once

#include "engine/ui/Control.h"

namespace engine {

class Image;

/// A value between two limits, shown from left to right. Without a knob it is a progress bar, which the player cannot
/// change.
class Slider : public Control, public DragHandler {
public:
    float Value() const { return value; }
    /// Clamps `value` to the limits. If the value changes, SetValue fires onChange at once.
    void SetValue(float value) { Set(value, true); }
    void SetValueSilently(float value) { Set(value, false); }
    /// The value as a fraction of the range; 0 when the range is empty.
    float Fraction() const;

    /// Changing a limit fires onChange if that changes the value.
    float Min() const { return min; }
    void SetMin(float min);
    float Max() const { return max; }
    void SetMax(float max);
    bool WholeNumbers() const { return wholeNumbers; }
    void SetWholeNumbers(bool whole);

    void OnPointerDown(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent&) const override { return IsOperable(); }
    bool DragsAtOnce() const override { return IsOperable(); }
    void OnDrag(const PointerEvent& event) override { MoveTo(event.position); }
    void BeginPaint(Painter& painter) override;

    Event<float> onChange;
    /// Shows the value by its fill amount.
    Ref<Image> filling;
    /// Moves along the width of its parent.
    Ref<Box> knob;

protected:
    void OnCreate() override { Set(value, false); }

private:
    bool IsOperable() const { return knob && IsInteractable(); }
    void Set(float value, bool notify);
    void MoveTo(Vec2 screenPoint);

    float value = 0;
    float min = 0;
    float max = 1;
    bool wholeNumbers = false;
};

}  // namespace engine
