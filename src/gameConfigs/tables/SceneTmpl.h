#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One scene (map).
struct SceneTmpl {
    int32_t id = 0;    // scene id (the map id of scene changes and teleports)
    std::string name;  // scene name shown on the map views and the small map
    /// Kind of scene: 38 is the player's home land; 1, 34 and 40 show the remaining-time display of timed maps; HUD
    /// elements can be bound to a list of scene types.
    int32_t SceneType = 0;
    std::string BGM;
    int32_t limitLv = 0;
    /// Name of the scene asset to load on a scene change; also the small-map background when smallMapId is 0.
    std::string sceneAsset;
    std::vector<float> bornPosition;
    /// In 3D mode, the map rectangle as [x min, y min, x max, y max] used to size the small map.
    std::vector<float> sceneArea;
    int32_t enter_times_limit = 0;
    int32_t cameraRotY = 0;
    std::vector<float> hangUppoints;
    int32_t smallMapId = 0;          // small-map background id (as text) when not 0
    std::string mapDec1;             // first description line of the scene info view
    std::string mapDec2;             // second description line of the scene info view
    int32_t disableOpenMapView = 0;  // above 0: clicking the small map does not open the map view
    int32_t disableUseRp = 0;        // not 0: the map view's teleport button is disabled
    int32_t hangUpPkPlayer = 0;      // 1: automatic fighting in this scene also picks player enemies
    int32_t instanceTime = 0;
    int32_t instanceQuest = 0;  // quest shown by the HUD's quest panel while in this scene
    /// Posthouse (teleport point) used to travel to this scene by teleport (scene info view, automatic navigation
    /// and treasure hunting).
    int32_t postId = 0;
    /// 1: opening the warehouse, contributing to the guild warehouse and opening the HDZ view are refused in this
    /// scene with the text "SceneUnusableTip".
    int32_t unusable = 0;
    /// When set, every role's name except the player's own is shown as the value of this field in this scene.
    std::string mapPublicName;
    std::vector<int32_t> monsterShow;  // monster template ids listed in the scene info view

    static constexpr const char* CONFIG_FILES[] = {"SceneTmpl"};
    static KeyedTable<SceneTmpl>& configs();
    static const SceneTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
