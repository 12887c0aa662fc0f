#pragma once

#include <array>

#include "sandbox/world/Role.h"

namespace sandbox {

/// A member's attribute points, by primary attribute: `role.State<Points>()`. Each level brings five.
struct Points {
    std::array<int16_t, 6> spent{};
    /// How a level's points are spent while `automatic`.
    std::array<uint8_t, 6> plan{};
    bool automatic = false;
    /// The level up to which the plan has had its turn.
    int32_t plannedLevel = 0;
};

/// Gives all spent points back.
void ResetPoints(Role& role);

}  // namespace sandbox
