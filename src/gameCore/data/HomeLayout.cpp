/*
 * Assigns each known building a cell in the area of its kind, filling rows from the area's corner
 * towards smaller y. Buildings without a table entry or an area are left out.
 */
#include "gameCore/data/HomeLayout.h"

#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/DataPool.h"

namespace tyrsk {

std::vector<BuildingCell> ArrangeBuildings(const std::map<int32_t, HomeBuildArea>& areasByKind) {
    std::vector<BuildingCell> cells;
    std::map<int32_t, int32_t> placedByKind;
    for (const auto& [id, build] : DataPool::Instance().GetBuildMap()) {
        const auto* info = config::BuildingInfo::Find(build->typeId);
        const auto found = areasByKind.find(build->typeId / DataPool::kGradesPerKind);
        if (!info || found == areasByKind.end()) continue;

        const auto& [kind, area] = *found;
        // Counts per kind, and only after the check above, so skipped buildings leave no gap.
        const int32_t placed = placedByKind[kind]++;
        // An area 10 wide holds 3 buildings of width 3, so the fifth (placed = 4) goes to across
        // 1, down 1. When not even one fits, all stand in a single row.
        const int32_t perRow = info->width > 0 ? area.width / info->width : 0;
        const int32_t across = perRow > 0 ? placed % perRow : placed;
        const int32_t down = perRow > 0 ? placed / perRow : 0;
        cells.push_back({id, area.x + info->width * across, area.y - info->height * down});
    }
    return cells;
}

}  // namespace tyrsk
