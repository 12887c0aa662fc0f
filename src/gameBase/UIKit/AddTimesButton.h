#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Raises its event once for a click, and repeatedly while its node is held down. Does nothing when the control is
/// disabled.
class AddTimesButton : public Component, public PressHandler, public ClickHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override { isPointerDown = false; }
    void OnPointerClick(const PointerEvent& event) override;
    bool AllowsQuickRepeat() const override { return true; }

    Event<> onAddOnceEvent;
    /// Seconds from the press to the first event, and between later events.
    float trigEventTimeSpanFirst = 0.5f;
    float trigEventTimeSpan = 0.1f;
    /// The number of events since the last press.
    int invokeAddEventTimes = 0;

private:
    void OnDisable() override { isPointerDown = false; }
    void OnUpdate() override;
    void Fire();

    bool isPointerDown = false;
    bool hadTrigEvent = false;
    float trigEventWait = 0;
};

}  // namespace tyrsk
