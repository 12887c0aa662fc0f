#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct BaseRoleSync;

/// What keeps the role from trying a breakthrough now, in the player's words; empty when nothing does.
std::string WhyNotBreakThrough(const BaseRoleSync& role);

/// Tells a role's chances and readiness while the pointer is over its node.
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
