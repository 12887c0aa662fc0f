#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A talent that a new family can choose.
struct FamilyStart {
    int32_t id = 0;
    std::string title;  // name
    int32_t quality = 0;
    std::string describe;
    int32_t costMerit = 0;
    int32_t goodsPrice = 0;
    std::vector<int32_t> disciple;
    int32_t item = 0;
    int32_t exclusiveId = 0;  // only one talent of each such group can be chosen

    static constexpr const char* CONFIG_FILES[] = {"FamilyStart"};
    static KeyedTable<FamilyStart>& configs();
    static const FamilyStart* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
