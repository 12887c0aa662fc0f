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
    return max_ > min_ ? Clamp01((value_ - min_) / (max_ - min_)) : 0;
}

void Slider::SetMin(float min) {
    min_ = min;
    SetValue(value_);
}

void Slider::SetMax(float max) {
    max_ = max;
    SetValue(value_);
}

void Slider::SetWholeNumbers(bool whole) {
    wholeNumbers_ = whole;
    SetValue(value_);
}

void Slider::Set(float value, bool notify) {
    if (!IsCreated()) {  // a layout may set the value before the limits
        value_ = value;
        return;
    }
    if (wholeNumbers_) value = std::nearbyint(value);
    value = std::max(min_, std::min(value, max_));  // in this order, NaN becomes the minimum
    const bool changed = std::exchange(value_, value) != value;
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
    SetValue(Lerp(min_, max_, (track->ScreenToLocal(screenPoint).x - travel.x) / travel.width));
}

void Slider::BeginPaint(Painter& painter) {
    if (knob) Control::BeginPaint(painter);
}

}  // namespace engine
