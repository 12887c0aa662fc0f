#pragma once

#include <cstdint>
#include <memory>

#include "gameCore/world/scene/tilemap/OrthogonalBlockData.h"

namespace tyrsk {

/// Loads the cells of any map, and waits until they are loaded.
struct TilemapBlockData {
    using Ptr = std::shared_ptr<OrthogonalBlockData>;

    /// Null when the map does not exist. The first two functions cache every result, including null.
    static Ptr GetBlockData(int32_t blockDataId);
    static Ptr GetBlockDataByIslandId(int32_t islandId, int32_t blockDataId);
    static Ptr LoadBlockData(int32_t blockDataId);
};

}  // namespace tyrsk
