#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Opens the links in the label of its node. Works only in the game. Links are "ShowOtherRoleView-<role id>" and
/// "openui <view>[:<parameter>]".
class CommonTextClicker : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace tyrsk
