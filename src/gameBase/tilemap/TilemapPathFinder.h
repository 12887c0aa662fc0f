#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "gameBase/tilemap/GridCoord.h"
#include "gameBase/tilemap/TilemapFile.h"

namespace tyrsk {

/// The data of a map that a search needs.
struct WalkGrid {
    static constexpr uint8_t kMoveBlock = 1;

    const TilemapGrid& map;
    /// One byte of flags per cell: kMoveBlock blocks the cell. May be empty.
    std::span<const uint8_t> dynamicFlags{};
    bool ignoreBlocks = false;

    /// Does not check `index`.
    bool IsBlock(int32_t index) const {
        if (ignoreBlocks) return false;
        return TilemapGrid::Bit(map.blockData, index) || (!dynamicFlags.empty() && dynamicFlags[index] & kMoveBlock);
    }
};

/// Finds a path with an A* search in eight directions. It estimates distances with the Manhattan distance and stops as
/// soon as it sees the target, so the path is not always the shortest.
///
/// Do not replace the open list by a heap, and do not change how the costs are calculated or sorted. Several paths
/// often cost the same. The rounding of the costs and the order of the list then decide which path the search finds, so
/// the player would walk other ways than before.
///
/// The memory is reused by the next search.
class TilemapPathFinder {
public:
    /// CalculatePath fails for a path with more way points.
    static constexpr size_t kMaxWayPoints = 2002;

    /// Writes the path to `wayPoints` in reverse order: the target, each turn, and last the first cell after `start`.
    /// Returns false and leaves `wayPoints` empty when the search does not reach the target after expanding
    /// `maxFindTimes` cells.
    bool CalculatePath(GridCoord start, GridCoord end, const WalkGrid& nav, std::vector<GridCoord>& wayPoints,
                       int32_t maxFindTimes);

private:
    static constexpr uint16_t kMaxDataVersion = 60000;

    /// Data of a cell. Valid only if `version` equals `dataVersion`, else it is from an earlier search.
    struct SearchNode {
        float g = 0;
        uint16_t version = 0;
        uint8_t arrival = 0;  ///< the direction of the step from the previous cell
        bool closed = false;
    };
    struct OpenEntry {
        float f;
        int16_t col, row;
    };

    void UpgradeDataVersion();
    bool Search(GridCoord start, GridCoord end, const WalkGrid& nav, int32_t maxFindTimes);
    void AddToOpenList(GridCoord cell, float f);
    void RemoveFromOpenList(GridCoord cell, float f);
    bool FillWayPoints(GridCoord start, GridCoord end, int32_t cols, std::vector<GridCoord>& wayPoints) const;

    std::vector<SearchNode> nodes;
    /// Sorted by falling `f`, so that the next cell to expand is the last entry. The entries begin at index
    /// `openFirst`. The free space before it makes insertions near the front fast, which are the most common ones in a
    /// long search.
    std::vector<OpenEntry> openList;
    size_t openFirst = 0;
    uint16_t dataVersion = 0;
};

}  // namespace tyrsk
