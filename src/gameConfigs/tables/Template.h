#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// One home-land map model.
struct Template {
    int32_t id = 0;       // home model id
    std::string mapName;  // name shown in the home model selection and on the small map
    std::string mapDec;   // description shown in the home model selection
    /// Id of the tile map data and map objects loaded for a home of this model.
    int32_t mapResource = 0;
    /// Picture id (sprite in the "others" icon atlas) shown in the home model selection.
    int32_t mapPicture = 0;
    int32_t smallMap = 0;  // small-map background id of homes of this model

    static constexpr const char* CONFIG_FILES[] = {"Template"};
    static KeyedTable<Template>& configs();
    static const Template* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
