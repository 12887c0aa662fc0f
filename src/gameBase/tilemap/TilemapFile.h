#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace zevrin {
class ByteReader;
}

namespace tyrsk {

/// The file measures in hundredths of a world unit.
inline constexpr float kTilemapUnit = 0.01f;

/// A named rectangle of a map, in hundredths of a world unit. `y` is its upper edge, the one with the larger z.
struct TilemapObjectData {
    int32_t Id = 0;
    uint8_t objectType = 0;
    std::string objectName;
    std::string typeStr;
    float x = 0, y = 0, w = 0, h = 0;
    std::map<std::string, std::string> properties;

    static TilemapObjectData ReadObjectData(ByteReader& reader);

    /// Both in world x and z.
    Vec2 Centre() const { return Vec2(x + w / 2, y - h / 2) * kTilemapUnit; }
    Vec2 Size() const { return Vec2(w, h) * kTilemapUnit; }
    /// A property as a whole number; 0 when it is missing or none.
    int32_t Number(const std::string& key) const;
};

/// The part of a tile-map file that describes its cells. A layer holds a bit for each cell, row by row from z = 0.
/// Reading throws for a file that ends early, a negative size or a tile size of 0.
struct TilemapGrid {
    int32_t colsCount = 0, rowsCount = 0;
    int32_t tileWidth = 0, tileHeight = 0;  ///< hundredths of a world unit
    std::vector<uint8_t> blockData;         ///< set: blocked
    std::vector<uint8_t> alphaData;         ///< set: units are see-through there; empty when the map has no such layer

    static TilemapGrid Read(ByteReader& reader);

    int32_t CellCount() const { return colsCount * rowsCount; }
    size_t LayerSize() const { return (static_cast<size_t>(CellCount()) + 7) / 8; }
    bool Contains(int32_t col, int32_t row) const { return col >= 0 && col < colsCount && row >= 0 && row < rowsCount; }
    /// By the map itself; true outside it.
    bool IsBlocked(int32_t col, int32_t row) const {
        return !Contains(col, row) || Bit(blockData, col + row * colsCount);
    }
    /// Unchecked.
    static bool Bit(const std::vector<uint8_t>& layer, int32_t index) { return layer[index >> 3] >> (index & 7) & 1; }
};

/// A whole tile-map file.
struct TilemapFile : TilemapGrid {
    std::vector<TilemapObjectData> waypointObjects;
    std::vector<TilemapObjectData> triggerObjects;

    static TilemapFile FromBytes(std::span<const uint8_t> bytes);
};

}  // namespace tyrsk
