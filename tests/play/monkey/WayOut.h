#pragma once

#include <string>

#include "support/game/Client.h"

namespace sandbox {
class Role;
}

namespace support {

/// Returns the leader of the player's family, or null while the player is entering the game or changing the server.
sandbox::Role* PlayedLeader(Client& player);
/// Whether the client and the sandbox both have the player on a map, and no window covers it.
bool IsOnBareMap(Client& player);
/// Returns from any screen to the map without windows, by Escape and the buttons that close, refuse or go back. If this
/// leads to the login screen, logs in as `account`. Throws a DriverError that describes the screen if the player cannot
/// leave it.
void ReturnToMap(Client& player, const std::string& account);
/// Cuts the connection, logs in as `account`, and opens the first step of the wizard.
void GoToWizard(Client& player, const std::string& account);

}  // namespace support
