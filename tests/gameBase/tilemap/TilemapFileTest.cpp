#include "gameBase/tilemap/TilemapFile.h"

#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Errors.h"

namespace tyrsk {
namespace {

using Bytes = std::vector<uint8_t>;

/// Returns a map of 5 × 2 cells with one way point, whose name is 200 bytes long.
Bytes SampleFile(uint8_t secondKey = 'b') {
    Bytes file{5, 0, 2, 0, 50, 40, 0b10, 0b10, 2, 0b1, 0, 1, 0, 7, 0, 0, 0, 3, 0xC8, 0x01};
    file.insert(file.end(), 200, 'n');
    file.insert(file.end(), {0, 0, 0, 0x16, 0x43, 0, 0, 0x96, 0x43, 0, 0, 0xC8, 0x42, 0, 0, 0xC8, 0x42});
    file.insert(file.end(), {2, 0, 1, 'a', 2, '4', '2', 1, secondKey, 0, 0, 0});
    return file;
}

TEST(TilemapFileTest, ReadsCellsAndObjects) {
    const TilemapFile map = TilemapFile::FromBytes(SampleFile());
    EXPECT_TRUE(map.IsBlocked(1, 0) && map.IsBlocked(4, 1) && map.IsBlocked(5, 0));
    EXPECT_FALSE(map.IsBlocked(0, 1));
    EXPECT_EQ(map.alphaData, (Bytes{1, 0}));
    ASSERT_EQ(map.waypointObjects.size(), 1u);
    const TilemapObjectData& object = map.waypointObjects[0];
    EXPECT_EQ(object.Id, 7);
    EXPECT_EQ(object.objectName, std::string(200, 'n'));
    EXPECT_EQ(object.Centre(), Vec2(2, 2.5f));
    EXPECT_EQ(object.Number("a"), 42);
}

TEST(TilemapFileTest, RefusesDamagedFiles) {
    const Bytes whole = SampleFile();
    for (size_t size = 0; size < whole.size(); ++size) {
        EXPECT_THROW(TilemapFile::FromBytes(std::span(whole).first(size)), Error) << size;
    }
    // A negative width, a width larger than the file, a tile size of 0, a negative count, and a text that ends beyond
    // the file
    for (const auto& [offset, value] : {std::pair(1, 0xFF), {1, 0x7F}, {4, 0}, {12, 0xFF}, {19, 0xFF}}) {
        Bytes damaged = whole;
        damaged[offset] = value;
        EXPECT_THROW(TilemapFile::FromBytes(damaged), Error) << offset;
    }
    EXPECT_THROW(TilemapFile::FromBytes(SampleFile('a')), InvalidDataError);
}

}  // namespace
}  // namespace tyrsk
