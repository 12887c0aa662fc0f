#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace tyrsk {

/// The area for the buildings of one kind on a home map, in cells. `y` is the top row.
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

/// Fills the area of each kind with DataPool's buildings, row by row downwards. If an area is narrower than one
/// building, its buildings stand in a single row. Skips buildings without a template or an area.
std::vector<BuildingCell> ArrangeBuildings(const std::map<int32_t, HomeBuildArea>& areasByKind);

}  // namespace tyrsk
