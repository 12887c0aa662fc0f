#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// Turns presses and clicks on its node, in the interface or in the world, into events that a layout can connect.
class PointerRelay : public Component, public PressHandler, public ClickHandler {
public:
    Event<PointerEvent> onDown;
    Event<PointerEvent> onUp;
    Event<PointerEvent> onClick;

    void OnPointerDown(const PointerEvent& event) override { onDown(event); }
    void OnPointerUp(const PointerEvent& event) override { onUp(event); }
    void OnPointerClick(const PointerEvent& event) override { onClick(event); }
};

}  // namespace engine
