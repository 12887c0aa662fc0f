#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Follows the links of the label on its node, while in the game: "ShowOtherRoleView-<role id>" and
/// "openui <view>[:<parameter>]".
class CommonTextClicker : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace tyrsk
