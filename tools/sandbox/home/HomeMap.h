#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// Every family has an instance of this map.
constexpr int32_t kHomeMap = 1170;

/// Whether the family is on another's home map, or on its way there.
bool IsVisiting(const Role& leader);

}  // namespace sandbox
