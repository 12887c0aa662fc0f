#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A best attribute of equipment. Equipment records refer to it by id.
struct EquipBestValue {
    int32_t id = 0;            // id in equipment records
    std::string describeText;  // its line in the tooltip
    int32_t maxValve = 0;      // maximum value, shown beside the actual value

    static constexpr const char* CONFIG_FILES[] = {"EquipBestValue"};
    static KeyedTable<EquipBestValue>& configs();
    static const EquipBestValue* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
