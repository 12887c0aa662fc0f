#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A talent.
struct RoleTalent {
    int32_t id = 0;  // talent id
    std::string name;
    int32_t quality = 0;
    std::string describe;
    /// Not 0: the player can choose the talent for a new leader.
    int32_t playerTalent = 0;
    int32_t gameTalent = 0;  // 1: a role can get the talent later in the game
    /// Price in merit.
    int32_t costMerit = 0;
    int32_t exclusiveId = 0;  // a role can have only one talent of each such group
    int32_t sexLimit = 0;
    std::vector<int32_t> skillSpeedId;  // kinds of skills (skillAttributeType) that are studied faster; -1 for all
    int32_t skillSpeedValue = 0;        // bonus to the speed of studying them, in 1/10000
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
    int32_t expAdd = 0;  // bonus to cultivation, in hundredths of a per cent

    static constexpr const char* CONFIG_FILES[] = {"RoleTalent"};
    static KeyedTable<RoleTalent>& configs();
    static const RoleTalent* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
