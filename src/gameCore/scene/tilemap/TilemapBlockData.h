#pragma once

#include <cstdint>
#include <memory>

#include "gameBase/tilemap/TilemapFile.h"

namespace tyrsk {

/// The cells of a map that is not the current one, without its objects and without a node. A set bit is a blocked
/// cell, as on the walk grid.
struct TilemapBlockData {
    using Ptr = std::shared_ptr<const TilemapGrid>;

    /// Null when there is no such map. These two remember their answers, also that one.
    static Ptr GetBlockData(int32_t blockDataId);
    static Ptr GetBlockDataByIslandId(int32_t islandId, int32_t blockDataId);
    static Ptr LoadBlockData(int32_t blockDataId);
};

}  // namespace tyrsk
