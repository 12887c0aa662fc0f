#pragma once

#include <cstdint>

namespace tyrsk {

/// A role that the player may invite to the team.
struct TeamInvitationRoleData {
    int32_t roleId = 0;
    int32_t roleLv = 0;
    int32_t roleProf = 0;

    int32_t Identity() const { return roleId; }
};

}  // namespace tyrsk
