#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Advice for new players in the HUD. The last entry that fits the player and the time is shown.
struct PlayerGuide {
    int32_t lvMin = 0;  // minimum level of the player
    /// Maximum level of the player. Above that of the last entry, the panel is hidden.
    int32_t lvMax = 0;
    int32_t vocation = 0;  // profession of the player; 0 for all
    /// The time of day from which the entry is shown, as [hour, minute]. Required.
    std::vector<int32_t> timeStart;
    std::vector<int32_t> timeEnd;  // the time of day until which the entry is shown
    std::string text;

    static constexpr const char* CONFIG_FILES[] = {"PlayerGuide"};
    static ListTable<PlayerGuide>& configs();
};

}  // namespace config
