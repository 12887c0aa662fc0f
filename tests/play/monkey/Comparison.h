#pragma once

#include <string>

#include "support/game/Client.h"

namespace support {

/// Compares what the client shows with the sandbox's state. Also checks that the player can walk, cast a skill and open
/// the bag. Returns a line for each fault. Call it while no window covers the map.
std::string CompareWithSandbox(Client& player);

}  // namespace support
