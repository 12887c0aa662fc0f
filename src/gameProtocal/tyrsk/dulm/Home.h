#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk::dulm {

/// Server: the player's clan, on entering the game.
struct S2C_InitForceData {
    ForceData data{};
};

/// Server: replaces a clan's record.
struct S2C_UpdateForceData {
    ForceData data{};
};

/// Client: chooses the layout of the home map.
struct C2S_SetHomeModel {
    uint8_t byHomeModel{};
};

/// Server: the layout now in force.
struct S2C_SetHomeModel {
    uint8_t byHomeModel{};
};

/// Client: asks for the buildings of the home map being entered.
struct C2S_GetRemoteRoleHome {};

/// Server: the buildings of the home being visited.
struct S2C_UpdateRemoteBuild {
    std::vector<SRemoteBuild> sInfo{};
};

/// Server: a building was added or changed.
struct S2C_UpdateBuildData {
    BuildData data{};
};

/// Client: builds a building.
struct C2S_CreateBuild {
    int32_t buildId{};  // its type (kind * 1000 + grade), not a building id
    float x{};
    float z{};
};

/// Server: the result of building; the building itself comes as an update.
struct S2C_CreateBuild {
    int32_t error{};
};

/// Client: moves a building.
struct C2S_BuildChangePos {
    int32_t buildId{};
    float x{};
    float z{};
};

/// Server: a building's new place.
struct S2C_BuildChangePos {
    int32_t error{};
    int32_t buildId{};
    float x{};
    float z{};
};

/// Client: raises a building by one grade.
struct C2S_BuildLevelUp {
    int32_t buildId{};
};

/// Server: the result of an upgrade. Not in the type-code table.
struct S2C_BuildLevelUp {
    int32_t error{};
};

/// Client: repairs a damaged building.
struct C2S_BuildRepair {
    int32_t buildId{};
};

/// Server: the result of a repair.
struct S2C_BuildRepair {
    int32_t error{};
};

/// Client: pulls a building down.
struct C2S_RemoveBuild {
    int32_t buildId{};
};

/// Server: a building is gone.
struct S2C_RemoveBuild {
    int32_t buildId{};
};

/// Client: sets what a building produces.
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

/// Client: puts a clan member to work at a building.
struct C2S_ChangeBuildRole {
    int32_t buildId{};
    int32_t roleId{};  // 0 sends the worker away
    int32_t index{};   // place in BuildData::roleIds
};

/// Client: asks for the members' proficiencies.
struct C2S_GetProduceInfo {};

/// Server: the members' proficiencies.
struct S2C_InitProduceInfo {
    std::vector<ProduceSync> sInfo{};
};

/// Server: every formula learned.
struct S2C_InitProduceFormula {
    std::vector<int32_t> produceId{};
};

/// Server: a formula was learned.
struct S2C_AddProduceFormula {
    int32_t produceId{};
};

/// Server: an error to show that answers no request in particular.
struct S2C_ShowError {
    int32_t error{};
};

}  // namespace tyrsk::dulm
