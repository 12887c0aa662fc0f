#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// Gives the leader a title (a RoleTitle id). Does nothing if the leader already owns it. A title with a time limit is
/// removed automatically.
void GainTitle(Role& leader, int32_t titleId);

}  // namespace sandbox
