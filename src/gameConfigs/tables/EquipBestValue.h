#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// Limits of the best-attribute entries of equipment (id = the entry id carried by an equipment record).
struct EquipBestValue {
    int32_t id = 0;            // best-attribute entry id
    std::string describeText;  // text of the entry in the tooltip
    int32_t maxValve = 0;      // largest value of the entry, shown beside the actual value

    static constexpr const char* CONFIG_FILES[] = {"EquipBestValue"};
    static KeyedTable<EquipBestValue>& configs();
    static const EquipBestValue* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
