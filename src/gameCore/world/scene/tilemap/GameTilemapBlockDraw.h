#pragma once

#include "engine/render/MeshRenderer.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class GameTilemap;

/// Tints the cells of the walk grid, for debugging.
class GameTilemapBlockDraw : public MeshRenderer {
public:
    /// Level 1 shows the blocked cells, 2 also the alpha cells, and 3 all cells.
    void Init(const GameTilemap& tilemap, int32_t showLevel);
};

}  // namespace tyrsk
