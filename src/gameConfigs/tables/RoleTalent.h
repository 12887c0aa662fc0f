#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A talent.
struct RoleTalent {
    int32_t id = 0;  // talent id
    /// name; a talent excluded by another reports "与【" + name + "】不能共存.".
    std::string name;
    int32_t quality = 0;  // quality (state image; lists sort by it ascending)
    std::string describe;
    /// Not 0: offered when a player chooses talents (rebirth and character creation steps).
    int32_t playerTalent = 0;
    int32_t gameTalent = 0;  // 1: offered by the add-talent view
    /// Merit cost of choosing it; the chosen talents' costs are summed against the merit available.
    int32_t costMerit = 0;
    int32_t exclusiveId = 0;  // exclusion group: at most one talent of a group
    int32_t sexLimit = 0;
    std::vector<int32_t> skillSpeedId;  // skill attribute kinds the talent speeds up (-1 all)
    int32_t skillSpeedValue = 0;        // skill speed bonus in 1/10000
    int32_t randomPro = 0;
    int32_t spiritRootType = 0;
    int32_t spiritRootId = 0;
    int32_t qualificationValue = 0;
    int32_t randomType = 0;
    int32_t typeValue = 0;
    int32_t heroType = 0;
    int32_t tagType = 0;
    int32_t inheritPro = 0;
    int32_t inheritNum = 0;
    std::vector<int32_t> activateItem;
    std::vector<int32_t> activateNum;
    int32_t expAdd = 0;  // experience bonus; the role's talents' values / 100 are summed

    static constexpr const char* CONFIG_FILES[] = {"RoleTalent"};
    static KeyedTable<RoleTalent>& configs();
    static const RoleTalent* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
