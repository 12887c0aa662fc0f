#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// An attribute that affects production, such as alchemy, and its description.
struct Attribute {
    int32_t id = 0;              // attribute id
    std::string stateName_zh_s;  // name for display
    std::string describe;
    /// Efficiency for each product quality, in per cent of the attribute's value. The first entry is quality 1.
    std::vector<int32_t> efficiency;
    std::vector<int32_t> successRate;  // the same for the success rate
    std::vector<int32_t> greatPro;     // the same for the rate of great success
    std::string realmDes;              // format of the description's line about a realm
    std::string efficiencyDes;         // format of the line about the efficiency
    std::string successRateDes;        // format of the line about the success rate
    std::string greatProDes;           // format of the line about great success
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"Attribute"};
    static KeyedTable<Attribute>& configs();
    static const Attribute* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
