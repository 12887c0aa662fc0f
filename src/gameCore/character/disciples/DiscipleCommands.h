#pragma once

#include <cstdint>

#include "gameBase/Prelude.h"

namespace tyrsk {

struct BaseRoleSync;

/// Requests that the role leave the building where it works. Does nothing when it does not work.
void StopWorking(const BaseRoleSync& role);
/// Shows a confirmation dialog, and then sends the request.
void AskToBanish(int32_t roleId);

}  // namespace tyrsk
