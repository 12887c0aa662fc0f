// The walk grid's searches for free cells, lines and routes.

#include <algorithm>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Random.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/tilemap/TilemapPathFinder.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

static_assert(GameTilemap::MAP_BLOCK_MOVE == WalkGrid::kMoveBlock);

/// One path finder for all grids of the client.
struct SharedPathFinder : TilemapPathFinder, Singleton<SharedPathFinder> {};

/// Finds a path for a unit on a blocked cell, for example after something was placed on the unit. The path first
/// crosses blocked cells to a free cell nearby. It ends there if no path leads on to `end`.
bool FindWayOut(const GameTilemap& grid, GridCoord start, GridCoord end, std::vector<GridCoord>& wayPoints,
                int32_t maxFindPathTimes) {
    GridCoord exit;
    std::vector<GridCoord> wayOut;
    if (!grid.SamplePosition(start, grid.colsCount + grid.rowsCount, exit) ||
        !SharedPathFinder::Instance().CalculatePath(start, exit, {grid, {}, true}, wayOut, maxFindPathTimes)) {
        return false;
    }
    if (exit == end || !grid.FindPath(exit, end, wayPoints, maxFindPathTimes)) wayPoints.clear();
    wayPoints.insert(wayPoints.end(), wayOut.begin(), wayOut.end());
    return true;
}

}  // namespace

int32_t GameTilemap::RandomSelectSpecificType(int32_t) const {
    std::vector<int32_t> free;
    for (int32_t index = 0; index < CellCount(); ++index) {
        if (!IsBlock(index)) free.push_back(index);
    }
    return free.empty() ? -1 : free[Random::Range(0, static_cast<int32_t>(free.size()))];
}

float GameTilemap::Raycast(GridCoord cell, CDirection dir, float maxDistance, GridCoord& hit) const {
    hit = cell;
    if (IsBlock(cell) || dir == CDirection::None) return 0;
    const float weight = GetDirectionWeight(dir);
    for (float distance = weight;; distance += weight) {
        if (maxDistance >= 0 && distance > maxDistance) return maxDistance;
        hit = GetNeighboringGridCoord(hit, dir);
        if (IsBlock(hit)) return distance;
    }
}

bool GameTilemap::SamplePosition(GridCoord cell, int32_t distance, GridCoord& hit) const {
    const auto isFree = [&](int32_t col, int32_t row) {
        hit = cell + GridCoord{col, row};
        return !IsBlock(hit);
    };
    if (isFree(0, 0)) return true;
    // Limits the rings to the size of the map. Around a cell of the map, larger rings lie completely outside the map.
    const int32_t rings = std::min(distance - 1, colsCount + rowsCount);
    for (int32_t k = 1; k <= rings; ++k) {
        for (int32_t j = 0; j <= k; ++j) {
            if (isFree(j, k) || isFree(j, -k) || isFree(-j, -k) || isFree(-j, k)) return true;
        }
        for (int32_t j = k - 1; j >= 0; --j) {
            if (isFree(k, j) || isFree(-k, j) || isFree(k, -j) || isFree(-k, -j)) return true;
        }
    }
    hit = {};
    return false;
}

bool GameTilemap::IsGridInLine(GridCoord s, GridCoord e, GridCoord p) {
    const GridCoord ahead = e - p, behind = p - s;
    return p != e && ahead.x * behind.x >= 0 && ahead.y * behind.y >= 0 && ahead.y * behind.x == ahead.x * behind.y;
}

bool GameTilemap::IsStraightThrough(GridCoord s, GridCoord e) const {
    const GridCoord d = e - s;
    const int64_t count = std::abs(int64_t{d.x}) + std::abs(int64_t{d.y});
    Vec2 point(s.x, s.y);
    for (int64_t i = 0; i < count; ++i) {
        point += Vec2(d.x, d.y) / static_cast<float>(count);
        if (GetGridBlockValueByGridCoord(ToInt(point.x), ToInt(point.y))) return false;
    }
    return true;
}

bool GameTilemap::FindPath(GridCoord startGrid, GridCoord endGrid, std::vector<GridCoord>& wayPoints,
                           int32_t maxFindPathTimes) const {
    wayPoints.clear();
    if (startGrid == endGrid) {
        wayPoints.push_back(startGrid);
        return true;
    }
    if (IsBlock(endGrid)) {
        const Vec2 way(endGrid.x - startGrid.x, endGrid.y - startGrid.y);
        const GridCoord beyond = GetNeighboringGridCoord(endGrid, CDirectionHelper::ConvertValue(way.x, way.y));
        if (IsBlock(beyond)) return false;
        // A unit can only walk to the next way point on a horizontal, vertical or diagonal line.
        if (GetGridToGridDirection(startGrid, beyond) == CDirection::None)
            return FindPath(startGrid, beyond, wayPoints, maxFindPathTimes);
        wayPoints.push_back(beyond);
        return true;
    }

    const GAMECFG& config = GAMECFG::Instance();
    if (CellCount() > int64_t{config.findPathMaxWidth} * config.findPathMaxHeight) return false;
    if (maxFindPathTimes <= 0) maxFindPathTimes = config.findPathMaxTimes;
    return SharedPathFinder::Instance().CalculatePath(startGrid, endGrid, {*this, dynamicBlockData, IsIgnoreBlock()},
                                                      wayPoints, maxFindPathTimes) ||
           (IsBlock(startGrid) && FindWayOut(*this, startGrid, endGrid, wayPoints, maxFindPathTimes));
}

float GameTilemap::ValuationDistance(int32_t grid1Index, int32_t grid2Index) const {
    return ValuationDistance(GetGridCoordByGridIndex(grid1Index), GetGridCoordByGridIndex(grid2Index));
}

}  // namespace tyrsk
