#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A map that the player can choose for the home.
struct Template {
    int32_t id = 0;  // id of the home map
    std::string mapName;
    std::string mapDec;  // description
    /// Id of the map's cells and objects.
    int32_t mapResource = 0;
    /// Icon id of the picture in the list of home maps.
    int32_t mapPicture = 0;
    int32_t smallMap = 0;  // id of the picture for the small map

    static constexpr const char* CONFIG_FILES[] = {"Template"};
    static KeyedTable<Template>& configs();
    static const Template* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
