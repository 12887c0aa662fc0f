#pragma once

#include "sandbox/world/Role.h"

// Daily counters of a leader, by `ERDCT_` code. They are reset to 0 at midnight. Each change is sent to the client.

namespace sandbox {

int32_t CountToday(Role& role, uint8_t type);
void RaiseCountToday(Role& role, uint8_t type);

}  // namespace sandbox
