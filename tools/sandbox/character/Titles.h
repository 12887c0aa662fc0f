#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// Takes a RoleTitle id. Nothing happens when the leader owns it already; one with a time limit goes by itself.
void GainTitle(Role& leader, int32_t titleId);

}  // namespace sandbox
