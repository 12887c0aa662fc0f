#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// An aid that a role can choose for its breakthrough.
struct BreakthroughTmpl {
    int32_t id = 0;  // aid id
    std::string breakthroughName;
    int32_t icon = 0;
    std::string des;
    int32_t needItem = 0;     // item that the aid consumes
    int32_t needItemNum = 0;  // amount of that item
    int32_t needBuffId = 0;   // buff that the role must have; 0 for none
    int32_t noBuffId = 0;     // buff that the role must not have; 0 for none
    /// The minimum success rates in the trials of spirit, mana and body. Ignored with fewer than three entries.
    std::vector<int32_t> passPro;
    std::vector<int32_t> valueType;     // attributes that need a minimum value
    std::vector<int32_t> valueTypeNum;  // the minimum value of each of these attributes
    int32_t breakthroughMerits = 0;
    int32_t rewardBuff = 0;
    int32_t rewardSkill = 0;

    static constexpr const char* CONFIG_FILES[] = {"BreakthroughTmpl"};
    static KeyedTable<BreakthroughTmpl>& configs();
    static const BreakthroughTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
