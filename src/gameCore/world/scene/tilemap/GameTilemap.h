#pragma once

#include <array>
#include <map>
#include <set>
#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/tilemap/GridCoord.h"
#include "gameBase/tilemap/TilemapFile.h"
#include "gameCore/world/entity/CDirection.h"

namespace tyrsk {

/// The walk grid of a map: square cells on the x/z plane, beginning at the world's origin. The index of a cell is col +
/// row × cols. Cells outside the map are always blocked, even while blocks are ignored.
class GameTilemap : public Component, public TilemapFile {
public:
    // A cell's dynamic flags
    static constexpr uint8_t MAP_BLOCK_NONE = 0;
    static constexpr uint8_t MAP_BLOCK_MOVE = 1;
    static constexpr uint8_t MAP_BLOCK_PLANT = 2;
    static constexpr uint8_t MAP_BLOCK_BUILDING = 4;
    static constexpr uint8_t MAP_BLOCK_WATER = 8;
    static constexpr uint8_t MAP_BLOCK_FLY = 16;
    static constexpr uint8_t MAP_BLOCK_PLACE = MAP_BLOCK_PLANT | MAP_BLOCK_BUILDING;

    static constexpr uint8_t MAP_IGNORE_NONE = 0;
    static constexpr uint8_t MAP_IGNORE_FLY = 1;
    static constexpr uint8_t MAP_IGNORE_WALK = 2;

    /// Creates the root node "Tilemap" in the current scene. Call Init before use. Throws for a corrupted file, and
    /// then leaves no node.
    static GameTilemap* CreateTilemap(std::span<const uint8_t> bytes);
    static GameTilemap* CreateTilemap(TilemapFile file);
    /// Computes the measures below, and adds the ground's collider, which receives clicks and taps.
    void Init();

    /// Changes the tests for blocks on the whole map, so only call it for the controlled unit.
    void SetIgnoreBlock(uint8_t value, bool bAdd);
    bool IsIgnoreBlock() const { return mapIgnoreState & (MAP_IGNORE_FLY | MAP_IGNORE_WALK); }
    bool IsFlownOver() const { return mapIgnoreState & MAP_IGNORE_FLY; }
    /// Shows or hides the cells, depending on GAMECFG::debugShowMapGrid.
    void TryEnableGridDraw();

    // Measures and conversions

    float TileSize() const { return tileSize; }
    float TileSizeHalf() const { return tileSize_half; }
    float MapWidth() const { return mapWidth; }
    float MapHeight() const { return mapHeight; }
    Rect GetMapAreaRange() const { return {0, 0, mapWidth, mapHeight}; }

    int32_t GetGridIndex(GridCoord cell) const { return cell.x + cell.y * colsCount; }
    GridCoord GetGridCoord(float px, float pz) const;
    GridCoord GetGridCoord(const Vec3& point) const { return GetGridCoord(point.x, point.z); }
    GridCoord GetGridCoordByGridIndex(int32_t index) const;
    Vec3 GetGridCenterPositionByGridCoord(int32_t col, int32_t row) const;
    Vec3 GetGridCenterPositionByGridCoord(GridCoord cell) const;
    /// Returns the centre of a footprint, slightly above the ground. `cell` is the footprint's lower left cell.
    Vec3 GetGridCenterPositionByGridCoord(GridCoord cell, int32_t w, int32_t h) const;
    Vec3 GetGridCenterPositionByGridIndex(int32_t index) const;
    Vec3 GetGridCenterPosition(float px, float pz) const;
    GridCoord GetLeftBottomGridCoord(const Vec3& centre, int32_t w, int32_t h) const;
    static GridCoord GetNeighboringGridCoord(GridCoord cell, CDirection d);
    /// Returns -1 for a step across the left or right edge.
    int32_t GetNeighboringGridIndex(int32_t index, CDirection d) const;
    /// Returns None unless the two cells touch.
    static CDirection GetNeighboringGridDirection(GridCoord a, GridCoord b);
    /// Returns None unless the two cells are different and on one horizontal, vertical or exactly diagonal line.
    static CDirection GetGridToGridDirection(GridCoord s, GridCoord e);
    float GetDirectionWeight(CDirection d) const { return directionWeight.at(static_cast<size_t>(d)); }
    /// Returns the number of corners written: 4, or 0 when `corners` is too small.
    int32_t GetGridOutline(GridCoord cell, std::span<Vec3> corners) const;

    // Blocks. IsBlock tests the blocks of the map file and the dynamic ones. The "BlockValue" functions test only those
    // of the map file.

    bool IsBlock(int32_t index) const { return GetIsBlockByGridIndex(index) || GetIsDynamicBlockByGridIndex(index); }
    bool IsBlock(int32_t col, int32_t row) const { return !Contains(col, row) || IsBlock(col + row * colsCount); }
    bool IsBlock(GridCoord cell) const { return IsBlock(cell.x, cell.y); }
    bool GetIsBlockByGridIndex(int32_t index) const;
    bool GetIsDynamicBlockByGridIndex(int32_t index) const;
    bool GetIsDynamicBlock(GridCoord cell) const;
    bool GetBlockValue(float px, float pz) const { return GetBlockValueByGridCoord(GetGridCoord(px, pz)); }
    bool GetBlockValue(const Vec3& point) const { return GetBlockValue(point.x, point.z); }
    bool GetGridBlockValueByGridCoord(int32_t col, int32_t row) const;
    bool GetBlockValueByGridCoord(GridCoord cell) const { return GetGridBlockValueByGridCoord(cell.x, cell.y); }
    /// While blocks are ignored, also true outside the map.
    bool IsInMap(GridCoord cell) const { return Contains(cell.x, cell.y) || IsIgnoreBlock(); }

    // Flags. Outside the map, the functions with a GridCoord return false, and the others return true.

    bool IsExistSpecificTypeBlock(int32_t index, uint8_t type) const;
    bool IsExistSpecificTypeBlock(int32_t col, int32_t row, uint8_t type) const;
    bool IsExistSpecificTypeBlock(GridCoord cell, uint8_t type) const;
    bool IsExistBuilding(int32_t index) const { return IsExistSpecificTypeBlock(index, MAP_BLOCK_BUILDING); }
    bool IsExistBuilding(int32_t col, int32_t row) const {
        return IsExistSpecificTypeBlock(col, row, MAP_BLOCK_BUILDING);
    }
    bool IsExistBuilding(GridCoord cell) const { return IsExistSpecificTypeBlock(cell, MAP_BLOCK_BUILDING); }
    bool IsExistPlant(int32_t index) const { return IsExistSpecificTypeBlock(index, MAP_BLOCK_PLANT); }
    bool IsExistPlant(int32_t col, int32_t row) const { return IsExistSpecificTypeBlock(col, row, MAP_BLOCK_PLANT); }
    bool IsExistPlant(GridCoord cell) const { return IsExistSpecificTypeBlock(cell, MAP_BLOCK_PLANT); }

    // Alpha cells, where scenery covers a unit

    bool GetIsAlphaByGridIndex(int32_t index) const;
    /// On a map with alpha cells, this and GetIsAlphaByGridCoord return true outside the map. IsAlpha returns false
    /// there.
    bool GetIsAlphaByGridIndex(int32_t col, int32_t row) const;
    bool GetIsAlphaByGridCoord(GridCoord cell) const { return GetIsAlphaByGridIndex(cell.x, cell.y); }
    bool IsAlpha(const Vec3& point) const;

    // Footprints: w × h cells around a world point

    void ChangeDynamicBlockValue(const Vec3& centre, int32_t w, int32_t h, uint8_t value, bool add);
    void ChangeDynamicBlockValue(const Vec3& centre, uint8_t value, bool add);
    void ClearDynamicBlockData();
    /// Each also returns true when the map file blocks one of the cells.
    bool IsAreaExistBlock(const Vec3& centre, int32_t w, int32_t h) const;
    bool IsAreaExistPlant(const Vec3& centre, int32_t w, int32_t h) const;
    bool IsAreaExistBuilding(const Vec3& centre, int32_t w, int32_t h) const;
    /// Adds the cells of the rectangle with the corners `a` and `b`. Skips blocked cells unless `containsBlockGrid` is
    /// true.
    void GetArearGrids(GridCoord a, GridCoord b, std::set<GridCoord>& grids, bool containsBlockGrid) const;

    // Searches

    /// Returns the index of a random free cell, or -1. Ignores `specificType`.
    int32_t RandomSelectSpecificType(int32_t specificType) const;
    /// Returns the distance to the first blocked cell, and sets `hit` to that cell. If there is none within
    /// `maxDistance`, returns `maxDistance`, and `hit` is the last cell within that distance. A negative `maxDistance`
    /// means no limit. Returns 0 for the direction None.
    float Raycast(GridCoord cell, CDirection dir, float maxDistance, GridCoord& hit) const;
    /// Finds a free cell that is less than `distance` rings away from `cell`. Searches the inner rings first.
    bool SamplePosition(GridCoord cell, int32_t distance, GridCoord& hit) const;
    /// Whether `p` lies on the line from `s` to `e`. `e` itself does not count.
    static bool IsGridInLine(GridCoord s, GridCoord e, GridCoord p);
    /// Tests points on the line. Returns false if the map file blocks the cell of one of these points.
    bool IsStraightThrough(GridCoord s, GridCoord e) const;
    /// Finds a path, which need not be the shortest. `wayPoints` is in reverse order: the unit walks to the last
    /// element first. If the target is blocked, the path leads to the next cell beyond the target, and there is no path
    /// if that cell is blocked too. If the unit is on a blocked cell and finds no other path, it first walks to a free
    /// cell nearby, and the path may end there. With `maxFindPathTimes` 0, the limit is GAMECFG::findPathMaxTimes.
    bool FindPath(GridCoord startGrid, GridCoord endGrid, std::vector<GridCoord>& wayPoints,
                  int32_t maxFindPathTimes = 0) const;
    float ValuationDistance(int32_t grid1Index, int32_t grid2Index) const;
    float ValuationDistance(GridCoord a, GridCoord b) const {
        return horizontalWeight * static_cast<float>(std::abs(a.x - b.x)) +
               verticalWeight * static_cast<float>(std::abs(a.y - b.y));
    }

    /// The areas for buildings, by type. `y` is the top row, because buildings are placed downward from it.
    std::map<int32_t, GridRect> buildArea;

private:
    GridRect CellsOf(const TilemapObjectData& object) const;
    void AddBuildArea(const TilemapObjectData& object);
    void ChangeFlags(const GridRect& cells, uint8_t value, bool add);
    template <class Test>
    bool AnyInFootprint(const Vec3& centre, int32_t w, int32_t h, Test test) const;

    std::vector<uint8_t> dynamicBlockData;
    float tileSize = 0, tileSize_reciprocal = 0, tileSize_half = 0;
    float mapWidth = 0, mapHeight = 0;
    std::array<float, std::size(kGridSteps)> directionWeight{};
    float diagonalWeight = 0, horizontalWeight = 0, verticalWeight = 0;
    uint8_t mapIgnoreState = MAP_IGNORE_NONE;
};

class GameTilemapOrthogonal : public GameTilemap {};

}  // namespace tyrsk
