#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct BaseRoleSync;

/// The reason why the role cannot try a breakthrough now, as a text for the player. "" when it can.
std::string WhyNotBreakThrough(const BaseRoleSync& role);

/// Shows a role's chances and readiness for a breakthrough while the pointer is over the node.
class BreakThroughDetail : public Component, public HoverHandler {
public:
    void Init(std::shared_ptr<BaseRoleSync> roleSync) { roleInfo = std::move(roleSync); }

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent&) override { HideDetail(); }

private:
    void OnDisable() override { HideDetail(); }
    void HideDetail();

    std::shared_ptr<BaseRoleSync> roleInfo;
    bool showsDetail = false;
};

}  // namespace tyrsk
