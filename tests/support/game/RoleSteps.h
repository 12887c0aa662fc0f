#pragma once

#include <string>

#include "support/game/Client.h"

namespace sandbox {
class Role;
}

// From the login scene into the game.

namespace support {

/// The account's first leader. If it has none the sandbox makes one, a man named after the account (8 units at most).
sandbox::Role& LeaderOf(Servers& servers, const std::string& account = "lin");
/// The short way for tests of the game itself: logs in as LeaderOf(account) and waits until it stands on its map.
sandbox::Role& EnterGame(Client& player, const std::string& account = "lin");

/// From the main panel to the wizard's first step.
void OpenWizard(Driver& player);
/// From there, by the first empty slot and the story, to the leader step.
void BeginFamily(Driver& player);
/// Types the names and presses Next.
void NameLeader(Driver& player, const std::string& surname, const std::string& givenName);
/// From the main panel through every step of the wizard, by clicks and typing, to the first map order.
void FoundFamily(Client& player, const std::string& surname = "林", const std::string& givenName = "长风");
void WaitForMapOrder(Client& player);
/// Until the player stands on that map and no loading screen covers it.
void WaitForMap(Client& player, int32_t mapId);

/// Clicks something that opens or closes a window, and lets the server answer.
void ClickThrough(Driver& player, const Target& target);
void OpenSettings(Driver& player, const std::string& tab);
/// From the settings' system page until the login scene takes a new login.
void LogOut(Driver& player);

}  // namespace support
