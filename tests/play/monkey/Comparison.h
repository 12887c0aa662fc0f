#pragma once

#include <string>

#include "support/game/Client.h"

namespace support {

/// On the bare map: lets the player take a step and stand, and compares what the client shows with what the sandbox
/// knows. A line for each difference, and for what the player should be able to do but cannot.
std::string CompareWithSandbox(Client& player);

}  // namespace support
