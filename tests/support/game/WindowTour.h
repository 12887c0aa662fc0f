#pragma once

#include <functional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "support/game/Client.h"

// How a player opens each window of the game. A new window adds its way to the table in WindowTour.cpp.

namespace support {

/// From the bare map into windows. A step is a query to click, or one of these:
///
///     ?QUERY         clicked if it is there, as what has to be built only once
///     QUERY=TEXT     fills in a field
///     /COMMAND       a line for the console
///     LABEL>BUTTON   clicks the button in the row of that label
///     npc ID         clicks that NPC
///     forge          clicks that building of the home land
///     pick ITEM      clicks that item in the bag; `use ITEM` double-clicks it
///     disciple NAME  clicks the row of that given name
///     companion      clicks a disciple on the map
///     back           Escape
///     then           nothing: this way needs what the one before it in the table has done
using Way = std::vector<std::string>;
/// Hears of each step once it has been taken and answered.
using AtStep = std::function<void(const std::string& step)>;

/// These can be taken over and over, and end in the village.
std::span<const Way> EverydayWays();
/// These change a family for good, so each can be taken once.
std::span<const Way> FatefulWays();
/// Into and out of what goes on while the windows are closed: steering a disciple, keeping a stall, other maps. Taken
/// in this order, they meet: control passes while the stall is open.
std::span<const Way> LastingWays();

/// Throws a DriverError at a step that cannot be taken.
void Follow(Client& player, std::span<const std::string> steps, const AtStep& atStep = {});
/// Follows each way, and closes its windows. The order is mixed by the seed TYRSK_TOUR_SEED.
void Tour(Client& player, std::span<const Way> ways, const AtStep& atStep = {});

/// The names of the views and confirmation boxes that are open.
std::set<std::string> OpenWindows();
void CloseWindows(Client& player);
/// Presses Escape and one button that closes, refuses or goes back, or else clicks beside a menu or a tooltip.
void TryToLeave(Client& player);

}  // namespace support
