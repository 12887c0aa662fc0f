#pragma once

#include <string_view>
#include <vector>

#include "gameBase/tilemap/TilemapFile.h"

namespace support {

/// Creates a map. A cell is blocked if `isBlocked(col, row)` returns true.
tyrsk::TilemapFile MakeGrid(int32_t cols, int32_t rows, auto isBlocked) {
    tyrsk::TilemapFile map{{cols, rows, 50, 50}};
    map.blockData.resize(map.LayerSize());
    for (int32_t i = 0; i < map.CellCount(); ++i) map.blockData[i / 8] |= isBlocked(i % cols, i / cols) << i % 8;
    return map;
}

/// Creates a map from a drawing in which "#" is a blocked cell. The first line is row 0.
inline tyrsk::TilemapFile MakeGrid(const std::vector<std::string_view>& rows) {
    return MakeGrid(static_cast<int32_t>(rows[0].size()), static_cast<int32_t>(rows.size()),
                    [&](int32_t col, int32_t row) { return rows[row][col] == '#'; });
}

}  // namespace support
