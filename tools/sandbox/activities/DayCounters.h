#pragma once

#include "sandbox/world/Role.h"

// A leader's counters by `ERDCT_` code. They begin anew at midnight, and every change reaches the client.

namespace sandbox {

int32_t CountToday(Role& role, uint8_t type);
void RaiseCountToday(Role& role, uint8_t type);

}  // namespace sandbox
