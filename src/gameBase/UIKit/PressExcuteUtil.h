#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Calls two callbacks when its node is pressed and released.
class PressExcuteUtil : public Component, public PressHandler {
public:
    void SetEvent(Callback<const PointerEvent&> down, Callback<const PointerEvent&> up);

    void OnPointerDown(const PointerEvent& event) override { downEvent(event); }
    void OnPointerUp(const PointerEvent& event) override { upEvent(event); }

private:
    Callback<const PointerEvent&> downEvent;
    Callback<const PointerEvent&> upEvent;
};

}  // namespace tyrsk
