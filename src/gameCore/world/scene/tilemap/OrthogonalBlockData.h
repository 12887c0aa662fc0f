#pragma once

#include <set>

#include "gameBase/tilemap/GridCoord.h"
#include "gameBase/tilemap/TilemapFile.h"
#include "gameCore/world/entity/CDirection.h"

namespace tyrsk {

/// The cells of any map, read from the map's file. Unlike GameTilemap, the walk grid of the current map, this class
/// needs no scene and does not have the map's objects. A set bit is a blocked cell, as on the walk grid. Points are
/// world x and z. Returned points are truncated to whole units.
class OrthogonalBlockData : public TilemapGrid {
public:
    /// Reads only the cells, and ignores the rest of the file.
    static OrthogonalBlockData CreateTilemap(std::span<const uint8_t> bytes);

    // These three functions return true outside the map.
    bool GetBlockValueByGridIndex(int32_t index) const { return !IsIndex(index) || Bit(blockData, index); }
    bool GetDynamicBlockValue(int32_t index) const { return !IsIndex(index) || dynamicBlockData[index] == 1; }
    bool TestBlock(int32_t col, int32_t row) const {
        return IsBlocked(col, row) || GetDynamicBlockValue(col + row * colsCount);
    }

    // Footprints: w × h cells around a point
    GridCoord GetLeftBottomGrid(Vec2 centre, int32_t w, int32_t h) const;
    void SetDynamicBlockValue(Vec2 centre, int32_t w, int32_t h, uint8_t value);
    void ClearDynamicBlockData();
    bool IsAreaExistBlock(Vec2 centre, int32_t w, int32_t h) const;
    void GetArearGrids(GridCoord a, GridCoord b, std::set<GridCoord>& grids, bool containsBlockGrid) const;

    /// Returns the indexes of the cells around which a footprint of that size is free.
    std::vector<int32_t> GetNoBlockList(int32_t w = 1, int32_t h = 1) const;
    /// Returns (0, 0) when there is none.
    Vec2 GetRandomNoBlockPos(int32_t w, int32_t h) const;

    GridCoord LocateGrid(float px, float pz) const;
    static GridCoord LocateNeighboringGrid(GridCoord cell, CDirection d);
    Vec2 GetGridCenterPositionByGridCoord(GridCoord cell, int32_t w = 1, int32_t h = 1) const;
    Vec2 GetGridCenterPosition(Vec2 centre, int32_t w, int32_t h) const;
    /// In hundredths of a world unit.
    GridRect GetMapAreaRange() const { return {0, 0, colsCount * tileWidth, rowsCount * tileHeight}; }

private:
    bool IsIndex(int32_t index) const { return index >= 0 && index < CellCount(); }
    Vec2 TileSize() const { return Vec2(tileWidth, tileHeight) * kTilemapUnit; }

    std::vector<uint8_t> dynamicBlockData;
};

}  // namespace tyrsk
