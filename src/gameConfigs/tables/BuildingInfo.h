#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One grade of a building type. The id is type * 1000 + grade.
struct BuildingInfo {
    int32_t id = 0;  // type * 1000 + grade
    std::string name;
    std::string describe;
    int32_t tag = 0;      // category in the list of buildings; negative: not listed
    std::string tagName;  // name of the category
    /// The price of the building. Both kinds of spirit stones count.
    int32_t costMoney = 0;
    int32_t upgradeMoney = 0;  // price of an upgrade
    std::vector<int32_t> needItem;
    std::vector<int32_t> needItemNum;
    std::vector<int32_t> needItem2;     // items that an upgrade needs
    std::vector<int32_t> needItemNum2;  // amount of each of these items
    int32_t buildType = 0;
    /// Two ids of the table Forging. The building's recipes are all records from the first id to the second. A mine has
    /// only the recipe with the first id.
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
    int32_t isUpgrade = 0;    // above 0: the building can be upgraded
    int32_t buildingRes = 0;  // id of the building's look and picture
    int32_t width = 0;        // width on the map in cells
    int32_t height = 0;       // depth on the map in cells
    int32_t layerValue = 0;
    int32_t oneKeyUpgrade = 0;
    int32_t isDismantle = 0;  // 1: the building can be removed
    int32_t isMove = 0;
    std::vector<int32_t> buildState;
    /// The cell of the first building of this type, as "x,z". Further buildings are placed beside it, in rows of five.
    std::string initialPosition;
    int32_t isBatchPull = 0;    // not 0: the building can be operated together with others
    int32_t fixMoney = 0;       // price of a repair
    int32_t skillSpeedExe = 0;  // bonus to the speed of studying skills, in 1/10000
    int32_t addExp = 0;         // bonus to cultivation, in hundredths of a per cent
    int32_t addPeopleMax = 0;   // maximum number of family members
    int32_t diePeopleMax = 0;   // maximum number of souls in the soul vase
    int32_t resourceReservesMax = 0;
    int32_t needLv = 0;  // the player's level that an upgrade to this grade needs

    static constexpr const char* CONFIG_FILES[] = {"BuildingInfo"};
    static KeyedTable<BuildingInfo>& configs();
    static const BuildingInfo* Find(int32_t key) { return configs().Find(key); }

    /// List entries for the player's items share one id, and store the item's serial number in `describe`.
    std::pair<int32_t, std::string> Identity() const { return {id, describe}; }
};

}  // namespace config
