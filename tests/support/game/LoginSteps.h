#pragma once

#include <string>

#include "support/engine/Driver.h"

// The player's way through the login scene, by clicks and typing.

namespace support {

/// Closes the notices that greet a first start, if they are up.
void CloseNotices(Driver& player);
/// Fills in the open register panel and submits it.
void Register(Driver& player, const std::string& account, const std::string& password, const std::string& again);
/// From the account view's entry to the main panel. The sandbox takes any password for a name that is not registered.
void LogIn(Driver& player, const std::string& account = "lin", const std::string& password = "secret");
/// From the main panel until the game server has accepted the account.
void JoinGame(Driver& player);

}  // namespace support
