/*
 * Turns a press into one or more events. A press resets the counters, updates add up the time
 * held, and a click fires only when holding has not fired already, so a long press adds no event
 * on release.
 */
#include "gameBase/UIKit/AddTimesButton.h"

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Control.h"

namespace tyrsk {

COMPONENT(AddTimesButton, Component) {
    FIELD(onAddOnceEvent, trigEventTimeSpanFirst, trigEventTimeSpan);
}

void AddTimesButton::OnPointerDown(const PointerEvent&) {
    isPointerDown = true;
    hadTrigEvent = false;
    trigEventWait = 0;
    invokeAddEventTimes = 0;
}

void AddTimesButton::OnPointerClick(const PointerEvent&) {
    if (!hadTrigEvent) Fire();
}

void AddTimesButton::OnUpdate() {
    if (!isPointerDown) return;
    trigEventWait += Time::Delta();
    if (trigEventWait < (hadTrigEvent ? trigEventTimeSpan : trigEventTimeSpanFirst)) return;
    hadTrigEvent = true;
    // Drops the surplus time, so a slow frame fires once and does not catch up.
    trigEventWait = 0;
    Fire();
}

void AddTimesButton::Fire() {
    const Control* control = GetNode()->Get<Control>();
    if (control && !control->IsInteractable()) return;
    ++invokeAddEventTimes;
    onAddOnceEvent();
}

}  // namespace tyrsk
