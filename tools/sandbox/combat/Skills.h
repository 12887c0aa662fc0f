#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// False when there is no such skill, or the role has it already.
bool Learn(Role& role, int32_t skillId);

}  // namespace sandbox
