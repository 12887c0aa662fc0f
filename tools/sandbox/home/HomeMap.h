#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// The id of the home map. Each family has its own instance of this map.
constexpr int32_t kHomeMap = 1170;

/// Returns whether the unit is on the home map of its own family.
bool IsAtHome(const Role& member);
/// Returns whether the family is on the home map of another family, or on its way there.
bool IsVisiting(const Role& leader);

}  // namespace sandbox
