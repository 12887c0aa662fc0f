/*
 * Forwards press and release to two stored callbacks.
 */
#include "gameBase/UIKit/PressExcuteUtil.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(PressExcuteUtil, Component) {}

// Replaces both callbacks together; neither can be set alone.
void PressExcuteUtil::SetEvent(Callback<const PointerEvent&> down, Callback<const PointerEvent&> up) {
    downEvent = std::move(down);
    upEvent = std::move(up);
}

}  // namespace tyrsk
