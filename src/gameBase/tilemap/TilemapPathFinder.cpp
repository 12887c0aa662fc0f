#include "gameBase/tilemap/TilemapPathFinder.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Logger.h"

namespace tyrsk {

bool TilemapPathFinder::CalculatePath(GridCoord start, GridCoord end, const WalkGrid& nav,
                                      std::vector<GridCoord>& wayPoints, int32_t maxFindTimes) {
    wayPoints.clear();
    if (!nav.map.Contains(start.x, start.y) || !nav.map.Contains(end.x, end.y)) return false;
    if (start == end) {
        wayPoints.push_back(end);
        return true;
    }
    if (std::ssize(nodes) < nav.map.CellCount()) nodes.resize(nav.map.CellCount());
    UpgradeDataVersion();
    return Search(start, end, nav, maxFindTimes) && FillWayPoints(start, end, nav.map.colsCount, wayPoints);
}

void TilemapPathFinder::UpgradeDataVersion() {
    if (++dataVersion <= kMaxDataVersion) return;
    std::ranges::fill(nodes, SearchNode{});
    dataVersion = 1;
}

bool TilemapPathFinder::Search(GridCoord start, GridCoord end, const WalkGrid& nav, int32_t maxFindTimes) {
    const int32_t cols = nav.map.colsCount;
    const float straight = static_cast<float>(nav.map.tileWidth) * kTilemapUnit;
    const float weights[] = {straight, std::sqrt(2 * straight * straight)};

    nodes[start.x + start.y * cols] = {.version = dataVersion};
    openList.clear();
    openFirst = 0;
    AddToOpenList(start, 0);
    for (int32_t left = maxFindTimes; left > 0 && openList.size() > openFirst; --left) {
        const GridCoord from{openList.back().col, openList.back().row};
        openList.pop_back();
        SearchNode& parent = nodes[from.x + from.y * cols];
        parent.closed = true;

#pragma GCC unroll 8
        for (uint8_t d = 0; d < std::size(kGridSteps); ++d) {
            const GridCoord cell = from + kGridSteps[d];
            if (!nav.map.Contains(cell.x, cell.y)) continue;
            const int32_t index = cell.x + cell.y * cols;
            SearchNode& node = nodes[index];
            const float g = parent.g + weights[d % 2];
            const bool seen = node.version == dataVersion;
            if (seen ? node.closed | (g >= node.g) : nav.IsBlock(index)) continue;

            const float h = straight * static_cast<float>(std::abs(cell.x - end.x)) +
                            straight * static_cast<float>(std::abs(cell.y - end.y));
            if (seen) RemoveFromOpenList(cell, node.g + h);
            node = {g, dataVersion, d};
            if (cell == end) return true;
            AddToOpenList(cell, g + h);
        }
    }
    return false;
}

void TilemapPathFinder::AddToOpenList(GridCoord cell, float f) {
    if (openFirst == 0) {
        constexpr size_t kRoom = 1024;
        openList.insert(openList.begin(), kRoom, {});
        openFirst = kRoom;
    }

    // Insert at the first entry with an equal cost that the binary search meets.
    size_t low = openFirst;
    for (size_t count = openList.size() - openFirst; count > 0;) {
        const size_t half = (count - 1) / 2;
        const float other = openList[low + half].f;
        if (f == other) {
            low += half;
            break;
        }
        if (f < other) {
            low += half + 1;
            count -= half + 1;
        } else {
            count = half;
        }
    }

    const OpenEntry entry{f, static_cast<int16_t>(cell.x), static_cast<int16_t>(cell.y)};
    if (openList.size() - low < low - openFirst) {
        openList.insert(openList.begin() + low, entry);
    } else {
        const auto first = openList.begin() + openFirst--;
        *std::copy(first, openList.begin() + low, first - 1) = entry;
    }
}

void TilemapPathFinder::RemoveFromOpenList(GridCoord cell, float f) {
    const auto first = openList.begin() + openFirst;
    auto entry = std::partition_point(first, openList.end(), [f](const OpenEntry& other) { return other.f > f; });
    while (entry->col != cell.x || entry->row != cell.y) ++entry;
    std::copy_backward(first, entry, entry + 1);
    ++openFirst;
}

bool TilemapPathFinder::FillWayPoints(GridCoord start, GridCoord end, int32_t cols,
                                      std::vector<GridCoord>& wayPoints) const {
    const auto arrivalAt = [&](GridCoord cell) { return kGridSteps[nodes[cell.x + cell.y * cols].arrival]; };
    wayPoints.push_back(end);
    GridCoord previousStep{};
    for (GridCoord step = arrivalAt(end), cell = end - step; cell != start;
         step = arrivalAt(cell), cell = cell - step) {
        if (wayPoints.size() >= kMaxWayPoints) {
            Logger::Error("BUG-TilemapPathFinder");
            wayPoints.clear();
            return false;
        }
        if (step == previousStep) wayPoints.pop_back();
        wayPoints.push_back(cell);
        previousStep = step;
    }
    return true;
}

}  // namespace tyrsk
