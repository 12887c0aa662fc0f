#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// Adds experience to a profession (`category` is 1 to 7). Raises its grade when there is enough, up to the last grade
/// in LifeProfessionInfo.
void GainProfessionExp(Role& role, int32_t category, int32_t amount);

}  // namespace sandbox
