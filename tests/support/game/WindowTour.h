#pragma once

#include <functional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "support/game/Client.h"

// The ways in which a player opens each window of the game. For a new window, add a way to the table in WindowTour.cpp.

namespace support {

/// The steps that open some windows, starting on a map without open windows. A step is a query to click, or one of
/// these:
///
///     ?QUERY         clicks it only if it is shown, such as a button to build something that may already exist
///     QUERY=TEXT     types into an input field
///     /COMMAND       sends a command to the console
///     LABEL>BUTTON   clicks the button in the row of this label
///     npc ID         clicks this NPC
///     forge          clicks the forge on the home map
///     pick ITEM      clicks this item in the bag; `use ITEM` double-clicks it
///     disciple NAME  clicks the row of the disciple with this given name
///     companion      clicks a disciple on the map
///     back           presses Escape
///     then           does nothing: this way must follow the previous one of the table
using Way = std::vector<std::string>;
/// Called after each step, when its windows have loaded.
using AtStep = std::function<void(const std::string& step)>;

/// Ways that can be repeated. They end in the village.
std::span<const Way> EverydayWays();
/// Ways that change the family permanently, so each is possible only once.
std::span<const Way> FatefulWays();
/// Ways that start or end something that continues while no window is open: a controlled disciple, a stall, another
/// map. In the order of the table they also combine, because the player starts to control a disciple while the stall is
/// open.
std::span<const Way> LastingWays();

/// Carries out the steps. Throws a DriverError if a step is impossible.
void Follow(Client& player, std::span<const std::string> steps, const AtStep& atStep = {});
/// Follows all ways and closes the windows after each. The order is random and depends on the variable TYRSK_TOUR_SEED.
void Tour(Client& player, std::span<const Way> ways, const AtStep& atStep = {});

/// Returns the names of the open views and confirmation boxes.
std::set<std::string> OpenWindows();
void CloseWindows(Client& player);
/// Presses Escape. Then clicks a button that closes, refuses or goes back. If there is none, clicks beside the open
/// menu or tooltip.
void TryToLeave(Client& player);

}  // namespace support
