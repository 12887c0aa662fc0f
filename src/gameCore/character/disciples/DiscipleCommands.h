#pragma once

#include <cstdint>

#include "gameBase/Prelude.h"

namespace tyrsk {

struct BaseRoleSync;

/// Asks the server to take the role out of the building that it works in, if there is one.
void StopWorking(const BaseRoleSync& role);
/// Sends the request once the player has agreed.
void AskToBanish(int32_t roleId);

}  // namespace tyrsk
