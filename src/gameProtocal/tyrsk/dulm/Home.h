#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk::dulm {

/// Server: the player's family, sent when the player enters the game.
struct S2C_InitForceData {
    ForceData data{};
};

/// Server: the complete new data of a family.
struct S2C_UpdateForceData {
    ForceData data{};
};

/// Client: chooses the layout of the home map.
struct C2S_SetHomeModel {
    uint8_t byHomeModel{};
};

/// Server: the current layout of the home map.
struct S2C_SetHomeModel {
    uint8_t byHomeModel{};
};

/// Client: requests the buildings of the home map that the player enters.
struct C2S_GetRemoteRoleHome {};

/// Server: the buildings of the home that the player visits.
struct S2C_UpdateRemoteBuild {
    std::vector<SRemoteBuild> sInfo{};
};

/// Server: a building was added or changed.
struct S2C_UpdateBuildData {
    BuildData data{};
};

/// Client: constructs a building.
struct C2S_CreateBuild {
    int32_t buildId{};  // BuildingInfo id (kind * 1000 + grade), not the id of a building
    float x{};
    float z{};
};

/// Server: the result of constructing a building. S2C_UpdateBuildData sends the building itself.
struct S2C_CreateBuild {
    int32_t error{};
};

/// Client: moves a building.
struct C2S_BuildChangePos {
    int32_t buildId{};
    float x{};
    float z{};
};

/// Server: the new position of a building.
struct S2C_BuildChangePos {
    int32_t error{};
    int32_t buildId{};
    float x{};
    float z{};
};

/// Client: upgrades a building by one grade.
struct C2S_BuildLevelUp {
    int32_t buildId{};
};

/// Server: the result of an upgrade. The message is not registered in the TypeCodeTable.
struct S2C_BuildLevelUp {
    int32_t error{};
};

/// Client: repairs a damaged building.
struct C2S_BuildRepair {
    int32_t buildId{};
};

/// Server: the reply to C2S_BuildRepair.
struct S2C_BuildRepair {
    int32_t error{};
};

/// Client: demolishes a building.
struct C2S_RemoveBuild {
    int32_t buildId{};
};

/// Server: a building was removed.
struct S2C_RemoveBuild {
    int32_t buildId{};
};

/// Client: selects what a building produces.
struct C2S_BuildProduce {
    int32_t buildId{};
    int32_t produceId{};  // Forging id, 0 to stop
    int32_t num{};
};

/// Client: uses an item on a building.
struct C2S_BuildUseItem {
    int32_t buildId{};
    int64_t n64ItemId{};
    int16_t nNum{};
};

/// Server: the result of using an item on a building.
struct S2C_BuildUseItem {
    int32_t nError{};
    int32_t buildId{};
    int32_t dwItemId{};  // ItemTmpl id
};

/// Client: assigns a family member to work in a building.
struct C2S_ChangeBuildRole {
    int32_t buildId{};
    int32_t roleId{};  // 0 removes the worker
    int32_t index{};   // index in BuildData::roleIds
};

/// Client: requests the production skills of the family members.
struct C2S_GetProduceInfo {};

/// Server: the production skills of the family members.
struct S2C_InitProduceInfo {
    std::vector<ProduceSync> sInfo{};
};

/// Server: all production formulas that the family has learned.
struct S2C_InitProduceFormula {
    std::vector<int32_t> produceId{};
};

/// Server: the family learned a production formula.
struct S2C_AddProduceFormula {
    int32_t produceId{};
};

/// Server: an error to show to the player, such as the reason why a request was refused.
struct S2C_ShowError {
    int32_t error{};
};

}  // namespace tyrsk::dulm
