#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A life profession.
struct LifeProfessionInfo {
    int32_t id = 0;  // profession id
    std::string name;
    std::string describe;
    /// Experience limit of the profession, shown as experience "/" limit; 0 hides the experience line.
    int32_t lifeExe = 0;
    std::vector<int32_t> lifeMakeId;
    int32_t needState = 0;
    std::vector<int32_t> lifemakingExpValue;  // experience per product quality (index quality - 1)
    /// Success factor per product quality in percent, applied to Forging.forgingPro.
    std::vector<int32_t> lifemakingPro;
    std::string lifeAddRemind;

    static constexpr const char* CONFIG_FILES[] = {"LifeProfessionInfo"};
    static KeyedTable<LifeProfessionInfo>& configs();
    static const LifeProfessionInfo* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
