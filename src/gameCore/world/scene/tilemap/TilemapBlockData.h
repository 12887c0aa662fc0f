#pragma once

#include <cstdint>
#include <memory>

#include "gameCore/world/scene/tilemap/OrthogonalBlockData.h"

namespace tyrsk {

/// Loads the cells of any map, at once.
struct TilemapBlockData {
    using Ptr = std::shared_ptr<OrthogonalBlockData>;

    /// Null when there is no such map. These two remember their answers, also that one.
    static Ptr GetBlockData(int32_t blockDataId);
    static Ptr GetBlockDataByIslandId(int32_t islandId, int32_t blockDataId);
    static Ptr LoadBlockData(int32_t blockDataId);
};

}  // namespace tyrsk
