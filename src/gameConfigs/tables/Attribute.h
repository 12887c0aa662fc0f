#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A production attribute of roles.
struct Attribute {
    int32_t id = 0;              // attribute id
    std::string stateName_zh_s;  // display name ("未知" when the record is missing)
    std::string describe;
    /// Efficiency factor per product quality (index quality - 1), in percent of the attribute.
    std::vector<int32_t> efficiency;
    std::vector<int32_t> successRate;  // success factor per product quality
    std::vector<int32_t> greatPro;     // great-success factor per product quality
    std::string realmDes;              // realm line of the description
    std::string efficiencyDes;         // format of the efficiency line
    std::string successRateDes;        // format of the success line
    std::string greatProDes;           // format of the great-success line
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"Attribute"};
    static KeyedTable<Attribute>& configs();
    static const Attribute* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
