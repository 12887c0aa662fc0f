#include <bit>

#include "Zevrin.CoreModule/Numeric.h"
#include "engine/assets/BinaryFormat.h"
#include "pack/maps/MapProducts.h"

namespace pack {
namespace {

using engine::BinaryFormat::Writer;

constexpr float kFileUnits = 100;

void WriteText(Writer& writer, std::string_view text) {
    size_t length = text.size();
    for (; length > 0x7F; length >>= 7) writer.WriteByte(static_cast<uint8_t>(length | 0x80));
    writer.WriteByte(static_cast<uint8_t>(length));
    if (!text.empty()) writer.Write(zevrin::AsBytes(text));
}

/// Writes one bit for each cell. `isSet` gets the centre of the cell.
void WriteLayer(Writer& writer, int cols, int rows, auto isSet) {
    std::vector<uint8_t> layer((cols * rows + 7) / 8);
    for (int i = 0; i < cols * rows; ++i) {
        if (isSet((engine::Vec2(i % cols, i / cols) + 0.5f) * MapPlan::kCellSize)) layer[i / 8] |= 1 << i % 8;
    }
    writer.Write(layer);
}

void WriteObjects(Writer& writer, const std::vector<MapPlan::Object>& objects) {
    writer.WriteInt16(static_cast<int32_t>(objects.size()));
    for (const auto& [id, name, area, properties] : objects) {
        writer.WriteInt32(id);
        writer.WriteByte(0);  // the kind; the client uses neither the kind nor the type below
        WriteText(writer, name);
        WriteText(writer, "");
        for (const float measure : {area.x, area.Max().y, area.width, area.height}) {
            writer.WriteInt32(std::bit_cast<int32_t>(measure * kFileUnits));
        }
        writer.WriteInt16(static_cast<int32_t>(properties.size()));
        for (const auto& [key, value] : properties) {
            WriteText(writer, key);
            WriteText(writer, value);
        }
    }
}

}  // namespace

Product TilemapData(const MapPlan& plan) {
    const int cols = zevrin::ToInt(plan.size.x / MapPlan::kCellSize);
    const int rows = zevrin::ToInt(plan.size.y / MapPlan::kCellSize);
    constexpr auto kTileSize = zevrin::ToInt<uint8_t>(MapPlan::kCellSize * kFileUnits);

    Writer writer;
    writer.WriteInt16(cols);
    writer.WriteInt16(rows);
    writer.WriteByte(kTileSize);
    writer.WriteByte(kTileSize);
    WriteLayer(writer, cols, rows, [&](engine::Vec2 point) { return plan.IsBlocked(point); });
    writer.WriteByte(false);  // no cells where units become translucent, because the scenery itself covers units
    WriteObjects(writer, plan.wayPoints);
    WriteObjects(writer, plan.triggers);
    return {
        .name = plan.name, .kind = "bytes", .bytes = std::move(writer.bytes), .archive = "tilemapdata/" + plan.name};
}

}  // namespace pack
