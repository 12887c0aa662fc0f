#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// One uncovered cell of the exploration map.
struct ExploreRewardSync {
    uint8_t x{};
    uint8_t y{};
    bool isReward{};  // whether the reward was taken
};

/// Server: the whole map of the current exploration layer.
struct NET_S2C_InitExploreReward {
    int16_t nLayer{};  // ExploreInstance id
    uint8_t startX{};
    uint8_t endX{};  // column of the exit
    std::vector<ExploreRewardSync> sInfo{};
};

/// Server: new or changed cells.
struct NET_S2C_UpdateExploreReward {
    std::vector<ExploreRewardSync> sInfo{};
};

/// Client: selects a cell, or a choice in its story.
struct NET_C2S_SelectExplore {
    uint8_t x{};
    uint8_t y{};
    int16_t nType{};  // nType and byIndex: the selected result of the story, 0 at the exit
    uint8_t byIndex{};
};

/// Server: the result of selecting a cell.
struct NET_S2C_SelectExplore {
    int32_t nError{};
    int16_t nType{};  // 2 starts a fight
    int32_t nRewardId{};
    int32_t nNum{};
    ExploreRewardSync sINfo{};
};

/// The entry limit of one material instance. It has no fields, so a list of limits is sent as its length only.
struct MaterialCopyLimit {};

/// Server: the entry limits of the material instances.
struct NET_S2C_UpdateMaterialCopy_Info {
    int32_t nMaterialCopyTypeNum{};
    std::vector<MaterialCopyLimit> nEnterInfo{};
};

}  // namespace tyrsk
