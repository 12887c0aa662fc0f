#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "gameBase/tilemap/GridCoord.h"
#include "gameBase/tilemap/TilemapFile.h"

namespace tyrsk {

/// What a search sees of a map.
struct WalkGrid {
    static constexpr uint8_t kMoveBlock = 1;

    const TilemapGrid& map;
    /// A byte for each cell, in which kMoveBlock also blocks it; or none at all.
    std::span<const uint8_t> dynamicFlags{};
    bool ignoreBlocks = false;

    /// Unchecked.
    bool IsBlock(int32_t index) const {
        if (ignoreBlocks) return false;
        return TilemapGrid::Bit(map.blockData, index) || (!dynamicFlags.empty() && dynamicFlags[index] & kMoveBlock);
    }
};

/// An eight-way A* search. It estimates by the Manhattan distance and stops on first sight of the target, so a route
/// need not be the shortest. Which of several routes is found follows from the float sums and from where the binary
/// insertion puts equal costs: a heap, or any other order of the open list, would give other routes.
///
/// Its memory is kept from search to search. It needs no runtime.
class TilemapPathFinder {
public:
    /// A route with more way points than this is refused.
    static constexpr size_t kMaxWayPoints = 2002;

    /// Fills `wayPoints` backwards: the target, each turn, and last the first step. False, with no way points, when the
    /// target is not seen within `maxFindTimes` expansions.
    bool CalculatePath(GridCoord start, GridCoord end, const WalkGrid& nav, std::vector<GridCoord>& wayPoints,
                       int32_t maxFindTimes);

private:
    static constexpr uint16_t kMaxDataVersion = 60000;

    /// Belongs to the current search only while its version is that search's.
    struct SearchNode {
        float g = 0;
        uint16_t version = 0;
        uint8_t arrival = 0;  ///< the direction of the step from its parent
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
    /// By falling f, so that the next node to expand is the last. It begins at `openFirst`: a long search adds most
    /// nodes near the front, and the room before it lets them move the few entries on that side.
    std::vector<OpenEntry> openList;
    size_t openFirst = 0;
    uint16_t dataVersion = 0;
};

}  // namespace tyrsk
