#pragma once

#include <string>

#include "support/game/Client.h"

namespace sandbox {
class Role;
}

// The steps from the login scene into the game.

namespace support {

/// Returns the account's first leader. If the account has none, creates a man with the account's name, which must have
/// at most 8 UTF-16 units.
sandbox::Role& LeaderOf(Servers& servers, const std::string& account = "lin");
/// Enters the game, for tests that begin on a map: logs in with LeaderOf(account) and waits until this leader is on its
/// map.
sandbox::Role& EnterGame(Client& player, const std::string& account = "lin");

/// Goes from the main panel to the first step of the wizard.
void OpenWizard(Driver& player);
/// Goes from the first step of the wizard to the leader step. Chooses an empty slot and skips the story.
void BeginFamily(Driver& player);
/// Types the leader's names and clicks the button for the next step.
void NameLeader(Driver& player, const std::string& surname, const std::string& givenName);
/// Goes from the main panel through all steps of the wizard, until the server sends the player to the first map.
void FoundFamily(Client& player, const std::string& surname = "林", const std::string& givenName = "长风");
void WaitForMapOrder(Client& player);
/// Waits until the player is on this map and no loading screen covers it.
void WaitForMap(Client& player, int32_t mapId);

/// Clicks something that opens or closes a window, and waits for the server's answer.
void ClickThrough(Driver& player, const Target& target);
void OpenSettings(Driver& player, const std::string& tab);
/// Logs out on the system page of the settings, and waits until a new login is possible.
void LogOut(Driver& player);

}  // namespace support
