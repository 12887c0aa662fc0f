#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A map.
struct SceneTmpl {
    int32_t id = 0;  // map id
    std::string name;
    /// The type of map (kSceneType codes). 38 is the player's home. On maps of the types 1, 34 and 40, the HUD shows
    /// the remaining time.
    int32_t SceneType = 0;
    std::string BGM;
    int32_t limitLv = 0;
    /// The name of the scene to load. Also the name of the map's picture when `smallMapId` is 0.
    std::string sceneAsset;
    std::vector<float> bornPosition;
    /// In 3D mode: the area of the small map, as [x min, y min, x max, y max].
    std::vector<float> sceneArea;
    int32_t enter_times_limit = 0;
    int32_t cameraRotY = 0;
    std::vector<float> hangUppoints;
    int32_t smallMapId = 0;          // id of the map's picture; 0: see sceneAsset
    std::string mapDec1;             // first line of the description
    std::string mapDec2;             // second line of the description
    int32_t disableOpenMapView = 0;  // above 0: a click on the small map does not open the large one
    int32_t disableUseRp = 0;        // not 0: the teleport button of the large map is disabled
    int32_t hangUpPkPlayer = 0;      // 1: automatic fighting also attacks hostile players
    int32_t instanceTime = 0;
    int32_t instanceQuest = 0;  // quest that the quest panel shows on this map
    /// The posthouse for teleports to this map.
    int32_t postId = 0;
    /// 1: the player cannot use the warehouses or the pocket world (HDZ) on this map.
    int32_t unusable = 0;
    /// Not empty: all roles except the player's have this name on the map.
    std::string mapPublicName;
    std::vector<int32_t> monsterShow;  // monsters in the window about the map

    static constexpr const char* CONFIG_FILES[] = {"SceneTmpl"};
    static KeyedTable<SceneTmpl>& configs();
    static const SceneTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
