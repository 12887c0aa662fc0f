#pragma once

#include <string>

#include "support/engine/Driver.h"

// The steps of a player in the login scene, with clicks and typing.

namespace support {

/// Agrees to the privacy policy and closes the notices, if a first start shows them.
void CloseNotices(Driver& player);
/// Fills in the open register panel and submits it.
void Register(Driver& player, const std::string& account, const std::string& password, const std::string& again);
/// Logs in: goes from the account view to the main panel. The sandbox accepts any password for a name that is not
/// registered.
void LogIn(Driver& player, const std::string& account = "lin", const std::string& password = "secret");
/// Enters the game from the main panel, and waits until the game server has accepted the account.
void JoinGame(Driver& player);

}  // namespace support
