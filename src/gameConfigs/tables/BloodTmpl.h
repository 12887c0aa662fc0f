#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A bloodline. Loaded only by the hot-fix module.
struct BloodTmpl {
    int32_t id = 0;
    std::string name;
    std::string describe;

    static constexpr const char* CONFIG_FILES[] = {"BloodTmpl"};
    static KeyedTable<BloodTmpl>& configs();
    static const BloodTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
