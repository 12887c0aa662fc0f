#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One grade of one building type. Ids are building type * 1000 + grade; a request for a type below 1000 uses
/// the grade-1 record (type * 1000 + 1).
struct BuildingInfo {
    int32_t id = 0;  // building type * 1000 + grade
    std::string name;
    std::string describe;
    int32_t tag = 0;      // list category of the building list
    std::string tagName;  // category name of the building list
    /// Money needed to build (two currencies together); "灵石不足，无法建造" when short.
    int32_t costMoney = 0;
    int32_t upgradeMoney = 0;  // money needed to upgrade to the next grade
    std::vector<int32_t> needItem;
    std::vector<int32_t> needItemNum;   // counts shown for the upgrade items
    std::vector<int32_t> needItem2;     // item templates needed to upgrade
    std::vector<int32_t> needItemNum2;  // counts of those items (paired with needItem2)
    int32_t buildType = 0;              // building kind (production kinds such as mines select recipes by it)
    /// Item templates tied to the building (its produce or planted item; the first one is used).
    std::vector<int32_t> buildingId;
    int32_t forcesMaxBuilding = 0;
    int32_t plantMaxBuilding = 0;
    int32_t minPeople = 0;
    int32_t maxPeople = 0;
    int32_t reikiMaxLimit = 0;
    int32_t reikiRecover = 0;
    int32_t reikiCost = 0;
    int32_t normalReikiCost = 0;
    int32_t gridNumber = 0;
    int32_t buffAdd = 0;
    int32_t islandBuff = 0;
    int32_t fightIslandBuff = 0;
    int32_t fightEnemyBuff = 0;
    int32_t isUpgrade = 0;    // not 0: the grade view offers an upgrade
    int32_t buildingRes = 0;  // look of the building (scene object and list sprite)
    int32_t width = 0;        // footprint width in cells
    int32_t height = 0;       // footprint depth in cells
    int32_t layerValue = 0;
    int32_t oneKeyUpgrade = 0;
    int32_t isDismantle = 0;  // 1: the grade view offers dismantling
    int32_t isMove = 0;
    std::vector<int32_t> buildState;
    /// First placement cell as two integers x and z separated by ","; the n-th building of a type is placed at x +
    /// width * (n mod 5), z + height * (n div 5).
    std::string initialPosition;
    int32_t isBatchPull = 0;    // not 0: the building offers the batch operation
    int32_t fixMoney = 0;       // repair money shown by the grade view
    int32_t skillSpeedExe = 0;  // skill study speed bonus in 1/10000
    int32_t addExp = 0;         // experience bonus granted by the building
    int32_t addPeopleMax = 0;   // added population limit shown
    int32_t diePeopleMax = 0;   // limit of souls kept shown by the soul building
    int32_t resourceReservesMax = 0;
    int32_t needLv = 0;  // role level needed to upgrade

    static constexpr const char* CONFIG_FILES[] = {"BuildingInfo"};
    static KeyedTable<BuildingInfo>& configs();
    static const BuildingInfo* Find(int32_t key) { return configs().Find(key); }

    /// Entries that are made for the player's goods share an id, and have the serial in `describe`.
    std::pair<int32_t, std::string> Identity() const { return {id, describe}; }
};

}  // namespace config
