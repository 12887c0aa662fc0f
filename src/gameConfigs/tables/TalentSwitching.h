#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A conversion of talents. Loaded only by the hot-fix module.
struct TalentSwitching {
    int32_t id = 0;
    std::vector<int32_t> efficiency;
    std::vector<int32_t> successRate;
    std::vector<int32_t> greatPro;
    std::string realmDes;
    std::string efficiencyDes;
    std::string successRateDes;
    std::string greatProDes;
    std::string basicsDes;
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"TalentSwitching"};
    static KeyedTable<TalentSwitching>& configs();
    static const TalentSwitching* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
