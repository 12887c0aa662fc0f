#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Guide texts of the HUD guide panel. The entry shown is the first whose level range and time window match.
struct PlayerGuide {
    int32_t lvMin = 0;  // lowest role level
    /// Highest role level; the last entry's value ends the guide (no guide above it).
    int32_t lvMax = 0;
    int32_t vocation = 0;  // profession; 0 all
    /// Start of the daily time window as [hour, minute] (fewer than 2 entries: never).
    std::vector<int32_t> timeStart;
    std::vector<int32_t> timeEnd;  // end of the window as [hour, minute], inclusive
    std::string text;              // guide text

    static constexpr const char* CONFIG_FILES[] = {"PlayerGuide"};
    static ListTable<PlayerGuide>& configs();
};

}  // namespace config
