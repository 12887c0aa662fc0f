#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace tyrsk {

/// Where a map wants the buildings of one kind, in cells. `y` is the top row.
struct HomeBuildArea {
    int32_t x = 0;
    int32_t y = 0;
    int32_t width = 0;
};

struct BuildingCell {
    int32_t buildId = 0;
    int32_t col = 0;
    int32_t row = 0;

    bool operator==(const BuildingCell&) const = default;
};

/// Fills each kind's area with DataPool's buildings, row by row downward. Where not even one fits into a row they stand
/// side by side. A building without a template or an area is left out.
std::vector<BuildingCell> ArrangeBuildings(const std::map<int32_t, HomeBuildArea>& areasByKind);

}  // namespace tyrsk
