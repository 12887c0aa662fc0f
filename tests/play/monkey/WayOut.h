#pragma once

#include <string>

#include "support/game/Client.h"

namespace sandbox {
class Role;
}

namespace support {

/// Null while the player is on the way to the game or to another server.
sandbox::Role* PlayedLeader(Client& player);
/// The client and the sandbox both have the player on a map, and nothing covers it.
bool IsOnBareMap(Client& player);
/// From any screen to the bare map, by Escape and the buttons that close, refuse or go back. If that ends at the login
/// screen, it enters again as `account`. Throws a DriverError, which describes the screen, when it gets stuck.
void ReturnToMap(Client& player, const std::string& account);
/// From the map, by way of a cut connection and a login, to the first step of the wizard.
void GoToWizard(Client& player, const std::string& account);

}  // namespace support
