// Functions for the cells of the walk grid that are blocked, hold a plant or a building, or are covered by scenery.

#include <algorithm>

#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {

bool GameTilemap::GetIsBlockByGridIndex(int32_t index) const {
    return index < 0 || index >= CellCount() || (!IsIgnoreBlock() && Bit(blockData, index));
}

bool GameTilemap::GetIsDynamicBlockByGridIndex(int32_t index) const {
    return index < 0 || index >= CellCount() || (!IsIgnoreBlock() && dynamicBlockData[index] & MAP_BLOCK_MOVE);
}

bool GameTilemap::GetIsDynamicBlock(GridCoord cell) const {
    return !Contains(cell.x, cell.y) || GetIsDynamicBlockByGridIndex(GetGridIndex(cell));
}

bool GameTilemap::GetGridBlockValueByGridCoord(int32_t col, int32_t row) const {
    return !Contains(col, row) || GetIsBlockByGridIndex(GetGridIndex({col, row}));
}

bool GameTilemap::IsExistSpecificTypeBlock(int32_t index, uint8_t type) const {
    return index < 0 || index >= CellCount() || (dynamicBlockData[index] & type) == type;
}

bool GameTilemap::IsExistSpecificTypeBlock(int32_t col, int32_t row, uint8_t type) const {
    return !Contains(col, row) || IsExistSpecificTypeBlock(GetGridIndex({col, row}), type);
}

bool GameTilemap::IsExistSpecificTypeBlock(GridCoord cell, uint8_t type) const {
    return Contains(cell.x, cell.y) && IsExistSpecificTypeBlock(GetGridIndex(cell), type);
}

bool GameTilemap::GetIsAlphaByGridIndex(int32_t index) const {
    return !alphaData.empty() && index >= 0 && index < CellCount() && Bit(alphaData, index);
}

bool GameTilemap::GetIsAlphaByGridIndex(int32_t col, int32_t row) const {
    return !alphaData.empty() && (!Contains(col, row) || GetIsAlphaByGridIndex(GetGridIndex({col, row})));
}

bool GameTilemap::IsAlpha(const Vec3& point) const {
    const GridCoord cell = GetGridCoord(point);
    return Contains(cell.x, cell.y) && GetIsAlphaByGridIndex(GetGridIndex(cell));
}

void GameTilemap::ChangeFlags(const GridRect& cells, uint8_t value, bool add) {
    const int64_t colEnd = std::min<int64_t>(int64_t{cells.x} + cells.width, colsCount);
    const int64_t rowEnd = std::min<int64_t>(int64_t{cells.y} + cells.height, rowsCount);
    for (int32_t row = std::max(cells.y, 0); row < rowEnd; ++row) {
        for (int32_t col = std::max(cells.x, 0); col < colEnd; ++col) {
            uint8_t& flags = dynamicBlockData[GetGridIndex({col, row})];
            flags = add ? flags | value : flags & ~value;
        }
    }
}

void GameTilemap::ChangeDynamicBlockValue(const Vec3& centre, int32_t w, int32_t h, uint8_t value, bool add) {
    const GridCoord corner = GetLeftBottomGridCoord(centre, w, h);
    ChangeFlags({corner.x, corner.y, w, h}, value, add);
}

void GameTilemap::ChangeDynamicBlockValue(const Vec3& centre, uint8_t value, bool add) {
    const GridCoord cell = GetGridCoord(centre);
    ChangeFlags({cell.x, cell.y, 1, 1}, value, add);
}

void GameTilemap::ClearDynamicBlockData() {
    std::ranges::fill(dynamicBlockData, MAP_BLOCK_NONE);
}

template <class Test>
bool GameTilemap::AnyInFootprint(const Vec3& centre, int32_t w, int32_t h, Test test) const {
    const GridCoord corner = GetLeftBottomGridCoord(centre, w, h);
    for (int32_t col = 0; col < w && h > 0; ++col) {
        for (int32_t row = 0; row < h; ++row) {
            const GridCoord cell = corner + GridCoord{col, row};
            if (GetBlockValueByGridCoord(cell) || test(cell)) return true;
        }
    }
    return false;
}

bool GameTilemap::IsAreaExistBlock(const Vec3& centre, int32_t w, int32_t h) const {
    return AnyInFootprint(centre, w, h, [this](GridCoord cell) { return GetIsDynamicBlock(cell); });
}

bool GameTilemap::IsAreaExistPlant(const Vec3& centre, int32_t w, int32_t h) const {
    return AnyInFootprint(centre, w, h, [this](GridCoord cell) { return IsExistPlant(cell); });
}

bool GameTilemap::IsAreaExistBuilding(const Vec3& centre, int32_t w, int32_t h) const {
    return AnyInFootprint(centre, w, h, [this](GridCoord cell) { return IsExistBuilding(cell); });
}

void GameTilemap::GetArearGrids(GridCoord a, GridCoord b, std::set<GridCoord>& grids, bool containsBlockGrid) const {
    for (int64_t col = std::min(a.x, b.x); col <= std::max(a.x, b.x); ++col) {
        for (int64_t row = std::min(a.y, b.y); row <= std::max(a.y, b.y); ++row) {
            const GridCoord cell{static_cast<int32_t>(col), static_cast<int32_t>(row)};
            if (containsBlockGrid || !IsBlock(cell)) grids.insert(cell);
        }
    }
}

}  // namespace tyrsk
