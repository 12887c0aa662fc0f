#include "gameBase/tilemap/TilemapFile.h"

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Strings.h"

namespace tyrsk {
namespace {

/// Reads a text. Its length is stored in groups of seven bits, the lowest group first.
std::string ReadText(ByteReader& reader) {
    constexpr int kMaxLengthBytes = 5;
    int64_t length = 0;
    for (int i = 0; i < kMaxLengthBytes; ++i) {
        const uint8_t group = reader.ReadByte();
        length |= int64_t{group & 0x7F} << (7 * i);
        if (group & 0x80) continue;
        if (length > reader.Available()) throw EndOfStreamError("a tile map ends within a text");
        return std::string(AsText(reader.ReadBytes(static_cast<int>(length))));
    }
    throw InvalidDataError("a tile map has a text whose length does not end");
}

int32_t ReadSize(ByteReader& reader) {
    const int32_t size = reader.ReadInt16();
    if (size < 0) throw InvalidDataError("a tile map has a negative size");
    return size;
}

std::vector<uint8_t> ReadLayer(ByteReader& reader, size_t size) {
    const ConstSegment bytes = reader.ReadBytes(static_cast<int>(size));
    return {bytes.begin(), bytes.end()};
}

std::vector<TilemapObjectData> ReadObjects(ByteReader& reader) {
    std::vector<TilemapObjectData> objects;
    for (int32_t left = ReadSize(reader); left > 0; --left)
        objects.push_back(TilemapObjectData::ReadObjectData(reader));
    return objects;
}

}  // namespace

TilemapObjectData TilemapObjectData::ReadObjectData(ByteReader& reader) {
    TilemapObjectData object{reader.ReadInt32(), reader.ReadByte(), ReadText(reader), ReadText(reader)};
    for (float* measure : {&object.x, &object.y, &object.w, &object.h}) *measure = BufferExtension::ReadFloat(reader);
    for (auto left = static_cast<uint16_t>(reader.ReadInt16()); left > 0; --left) {
        const std::string key = ReadText(reader);
        if (!object.properties.emplace(key, ReadText(reader)).second) {
            throw InvalidDataError("a tile-map object repeats the property " + key);
        }
    }
    return object;
}

int32_t TilemapObjectData::Number(const std::string& key) const {
    const auto found = properties.find(key);
    return found == properties.end() ? 0 : TryParseInt(found->second).value_or(0);
}

TilemapGrid TilemapGrid::Read(ByteReader& reader) {
    TilemapGrid grid{ReadSize(reader), ReadSize(reader), reader.ReadByte(), reader.ReadByte()};
    if (grid.tileWidth == 0) throw InvalidDataError("a tile map has a tile size of 0");
    grid.blockData = ReadLayer(reader, grid.LayerSize());
    if (reader.ReadByte() != 0) grid.alphaData = ReadLayer(reader, grid.LayerSize());
    return grid;
}

TilemapFile TilemapFile::FromBytes(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    return {Read(reader), ReadObjects(reader), ReadObjects(reader)};
}

}  // namespace tyrsk
