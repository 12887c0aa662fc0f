/*
 * Builds a grid from a map file and answers questions about its cells and about areas of cells.
 * Two layers decide whether a cell is blocked: the bits from the file, and one dynamic byte per
 * cell that callers can change. Points are divided by the tile size to get cells, and footprints
 * are walked cell by cell from their left bottom corner.
 */
#include "gameCore/world/scene/tilemap/OrthogonalBlockData.h"

#include <algorithm>

#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Random.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

void ForEachCell(GridCoord corner, int32_t w, int32_t h, auto visit) {
    for (int32_t row = 0; row < h; ++row) {
        for (int32_t col = 0; col < w; ++col) visit(corner + GridCoord{col, row});
    }
}

}  // namespace

// Read fills just the base part, and must come first because resize takes its length from
// CellCount. The new bytes are zero, so no cell starts out dynamically blocked.
OrthogonalBlockData OrthogonalBlockData::CreateTilemap(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    OrthogonalBlockData data;
    static_cast<TilemapGrid&>(data) = Read(reader);
    data.dynamicBlockData.resize(data.CellCount());
    return data;
}

// With 3 × 3 cells around a point at 5.5 tiles, the corner is 5.5 - 1.5 = 4, which covers cells 4
// to 6.
GridCoord OrthogonalBlockData::GetLeftBottomGrid(Vec2 centre, int32_t w, int32_t h) const {
    const Vec2 corner = centre / TileSize() - Vec2(w, h) / 2.0f;
    return {ToInt(corner.x), ToInt(corner.y)};
}

void OrthogonalBlockData::SetDynamicBlockValue(Vec2 centre, int32_t w, int32_t h, uint8_t value) {
    ForEachCell(GetLeftBottomGrid(centre, w, h), w, h, [&](GridCoord cell) {
        // Without the bounds test, cell (10, 2) of a grid with 10 columns would become index 30,
        // which is cell (0, 3).
        if (Contains(cell.x, cell.y)) dynamicBlockData[cell.x + cell.y * colsCount] = value;
    });
}

void OrthogonalBlockData::ClearDynamicBlockData() {
    std::ranges::fill(dynamicBlockData, 0);
}

// Cells outside the map count as blocked, so a footprint across the edge is never free. A
// footprint of width or height 0 visits no cell and gives false.
bool OrthogonalBlockData::IsAreaExistBlock(Vec2 centre, int32_t w, int32_t h) const {
    bool blocked = false;
    ForEachCell(GetLeftBottomGrid(centre, w, h), w, h, [&](GridCoord cell) { blocked |= TestBlock(cell.x, cell.y); });
    return blocked;
}

void OrthogonalBlockData::GetArearGrids(GridCoord a, GridCoord b, std::set<GridCoord>& grids,
                                        bool containsBlockGrid) const {
    const GridCoord corner{std::min(a.x, b.x), std::min(a.y, b.y)};
    // Both corners belong to the area, hence + 1: (5, 2) and (3, 4) give 3 × 3 cells from (3, 2).
    // Existing entries of the set stay.
    ForEachCell(corner, std::abs(a.x - b.x) + 1, std::abs(a.y - b.y) + 1, [&](GridCoord cell) {
        if (containsBlockGrid || !TestBlock(cell.x, cell.y)) grids.insert(cell);
    });
}

std::vector<int32_t> OrthogonalBlockData::GetNoBlockList(int32_t w, int32_t h) const {
    std::vector<int32_t> free;
    for (int32_t index = 0; index < CellCount(); ++index) {
        if (GetBlockValueByGridIndex(index) || dynamicBlockData[index] != 0) continue;
        // With 10 columns, index 23 is column 3, row 2, and its centre lies at (3.5, 2.5) tiles.
        const Vec2 centre = (Vec2(index % colsCount, index / colsCount) + 0.5f) * TileSize();
        if ((w <= 1 && h <= 1) || !IsAreaExistBlock(centre, w, h)) free.push_back(index);
    }
    return free;
}

Vec2 OrthogonalBlockData::GetRandomNoBlockPos(int32_t w, int32_t h) const {
    const std::vector<int32_t> free = GetNoBlockList(w, h);
    if (free.empty()) return {};
    const int32_t index = free[Random::Range(0, static_cast<int32_t>(free.size()))];
    // Uses the centre of the single cell, because GetNoBlockList tested the footprint around that
    // point.
    return GetGridCenterPositionByGridCoord({index % colsCount, index / colsCount});
}

GridCoord OrthogonalBlockData::LocateGrid(float px, float pz) const {
    // Rounds down so that a point at -0.5 tiles falls in cell -1, not in cell 0 of the map.
    return {FloorToInt(px / TileSize().x), FloorToInt(pz / TileSize().y)};
}

GridCoord OrthogonalBlockData::LocateNeighboringGrid(GridCoord cell, CDirection d) {
    return GameTilemap::GetNeighboringGridCoord(cell, d);
}

Vec2 OrthogonalBlockData::GetGridCenterPositionByGridCoord(GridCoord cell, int32_t w, int32_t h) const {
    return glm::trunc((Vec2(cell.x, cell.y) + Vec2(w, h) / 2.0f) * TileSize());
}

// The cell under the point becomes the left bottom cell of the area, not its middle: 4.2 tiles
// with a width of 3 gives 4 + 1.5 = 5.5 tiles before truncation.
Vec2 OrthogonalBlockData::GetGridCenterPosition(Vec2 centre, int32_t w, int32_t h) const {
    return GetGridCenterPositionByGridCoord(LocateGrid(centre.x, centre.y), w, h);
}

}  // namespace tyrsk
