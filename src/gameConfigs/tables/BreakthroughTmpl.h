#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One breakthrough aid a role may choose.
struct BreakthroughTmpl {
    int32_t id = 0;  // aid id
    std::string breakthroughName;
    int32_t icon = 0;
    std::string des;
    int32_t needItem = 0;     // item template consumed
    int32_t needItemNum = 0;  // count of that item needed in the bag
    int32_t needBuffId = 0;   // buff the role must have; 0 none
    int32_t noBuffId = 0;     // buff the role must not have; 0 none
    /// With at least 3 entries: lowest spirit, mana and body success rates (in that order).
    std::vector<int32_t> passPro;
    std::vector<int32_t> valueType;     // attribute types with a lowest value
    std::vector<int32_t> valueTypeNum;  // the lowest values, paired with valueType
    int32_t breakthroughMerits = 0;
    int32_t rewardBuff = 0;
    int32_t rewardSkill = 0;

    static constexpr const char* CONFIG_FILES[] = {"BreakthroughTmpl"};
    static KeyedTable<BreakthroughTmpl>& configs();
    static const BreakthroughTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
