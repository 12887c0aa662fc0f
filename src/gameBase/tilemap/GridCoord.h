#pragma once

#include <compare>
#include <cstdint>

namespace tyrsk {

/// A cell of the walk grid. `x` is the column (along world x), `y` is the row (along world z).
struct GridCoord {
    int32_t x = 0, y = 0;

    constexpr GridCoord operator+(GridCoord o) const { return {x + o.x, y + o.y}; }
    constexpr GridCoord operator-(GridCoord o) const { return {x - o.x, y - o.y}; }
    auto operator<=>(const GridCoord&) const = default;
};

struct GridRect {
    int32_t x = 0, y = 0, width = 0, height = 0;

    bool operator==(const GridRect&) const = default;
};

/// The step to the next cell for each CDirection.
inline constexpr GridCoord kGridSteps[] = {{0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}};

}  // namespace tyrsk
