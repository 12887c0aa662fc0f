#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"

namespace engine {

COMPONENT(Slider, Control) {
    PROPERTY(min, Min, SetMin);
    PROPERTY(max, Max, SetMax);
    PROPERTY(wholeNumbers, WholeNumbers, SetWholeNumbers);
    PROPERTY(value, Value, SetValueSilently);
    FIELD(onChange);
    OPTIONAL(filling, knob);
}

float Slider::Fraction() const {
    return max > min ? Clamp01((value - min) / (max - min)) : 0;
}

void Slider::SetMin(float min) {
    this->min = min;
    SetValue(value);
}

void Slider::SetMax(float max) {
    this->max = max;
    SetValue(value);
}

void Slider::SetWholeNumbers(bool whole) {
    wholeNumbers = whole;
    SetValue(value);
}

void Slider::Set(float value, bool notify) {
    if (!IsCreated()) {  // a layout may set the value before the limits
        this->value = value;
        return;
    }
    if (wholeNumbers) value = std::nearbyint(value);
    value = std::max(min, std::min(value, max));  // in this order, NaN becomes the minimum
    const bool changed = std::exchange(this->value, value) != value;
    if (filling) filling->SetFillAmount(Fraction());
    if (knob) knob->SetAnchor({Fraction(), 0.5f});
    if (changed && notify) onChange(value);
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    MoveTo(event.position);
}

void Slider::MoveTo(Vec2 screenPoint) {
    const Box* track = IsOperable() ? knob->ParentBox() : nullptr;
    if (!track) return;
    const Rect travel = track->ContentRect();
    SetValue(Lerp(min, max, (track->ScreenToLocal(screenPoint).x - travel.x) / travel.width));
}

void Slider::BeginPaint(Painter& painter) {
    if (knob) Control::BeginPaint(painter);
}

}  // namespace engine
