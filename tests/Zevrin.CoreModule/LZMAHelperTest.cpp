/*
 * Tests LZMA compression of byte arrays, streams and files. Generated sample data is compressed
 * and read back, singly or as several blobs in a row, and the header bytes are compared exactly.
 * Damaged blobs must be refused without touching the output or reserving the size that they claim,
 * and a failed file operation must leave the existing target as it was.
 */
#include "Zevrin.CoreModule/LZMAHelper.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Random.h"
#include "support/core/TestPaths.h"

namespace zevrin {
namespace {

using Bytes = std::vector<uint8_t>;

// The size is also the seed, so two calls with the same size give equal bytes; the test of
// consecutive blobs relies on this. Four different letters keep the data compressible.
Bytes Sample(size_t size) {
    Random random(size);
    Bytes bytes(size);
    for (uint8_t& byte : bytes) byte = static_cast<uint8_t>('a' + random.Next(4));
    return bytes;
}

// Overwrites bytes in a copy without lengthening it, so the patch must fit behind the offset.
Bytes Patched(Bytes blob, size_t offset, const Bytes& patch) {
    std::ranges::copy(patch, blob.begin() + offset);
    return blob;
}

TEST(LZMAHelper, ReadsBlobsOfOtherEncoders) {
    const Bytes withEndMarker{0x5D, 0,    0,    0x80, 0,    5,    0,    0,    0,    0x00, 0x34, 0x19,
                              0x49, 0xEE, 0x8E, 0x68, 0x21, 0xFF, 0xFF, 0xFF, 0xB9, 0xE0, 0x00, 0x00};
    // The data may carry an end marker although the header already states the length of 5.
    EXPECT_EQ(LZMAHelper::Decompress(withEndMarker), (Bytes{'h', 'e', 'l', 'l', 'o'}));
    // A length of 0 needs no data after the header.
    EXPECT_EQ(LZMAHelper::Decompress(Bytes{0x5D, 0, 0, 0x40, 0, 0, 0, 0, 0}), Bytes());
}

TEST(LZMAHelper, WritesTheHeader) {
    Bytes blob = LZMAHelper::Compress(Sample(0x102));
    blob.resize(LZMAHelper::kHeaderSize);
    // The length fills the last four of the nine header bytes, low byte first: 0x102 gives 2 1 0
    // 0.
    EXPECT_EQ(blob, (Bytes{0x5D, 0, 0, 0x40, 0, 2, 1, 0, 0}));
}

TEST(LZMAHelper, ReadsConsecutiveBlobsOneByOne) {
    const size_t sizes[] = {5, 0, 65536, 200000, 1};
    Bytes stream, expected, output;
    for (const size_t size : sizes) {
        std::ranges::copy(Sample(size), std::back_inserter(expected));
        std::ranges::copy(LZMAHelper::Compress(Sample(size)), std::back_inserter(stream));
    }
    std::span<const uint8_t> input = stream;
    // Each call reads one blob, moves input past it and appends to output. The return value counts
    // only the bytes of that blob, so it is 0 for the empty one.
    for (const size_t size : sizes) EXPECT_EQ(LZMAHelper::Decompress(input, output), static_cast<int>(size));
    EXPECT_TRUE(input.empty());
    EXPECT_TRUE(output == expected);
}

TEST(LZMAHelper, RefusesBrokenBlobsWithoutAllocatingTheirDeclaredSize) {
    const Bytes good = LZMAHelper::Compress(Sample(1000));
    // The patches hit the properties at offset 0, the length at 5 and the data at 9. A length of
    // 0x10000001 is over the limit; 0x10000000 is within it, but the data holds only 1000 bytes.
    const std::pair<const char*, Bytes> cases[] = {
        {"short header", Bytes(good.begin(), good.begin() + 8)},
        {"cut data", Bytes(good.begin(), good.end() - 20)},
        {"properties", Patched(good, 0, {0xFF})},
        {"corrupt data", Patched(good, 9, Bytes(20, 0xFF))},
        {"negative length", Patched(good, 5, {0xFF, 0xFF, 0xFF, 0xFF})},
        {"length beyond the limit", Patched(good, 5, {0x01, 0, 0, 0x10})},
        {"length beyond the data", Patched(good, 5, {0, 0, 0, 0x10})},
    };
    for (const auto& [name, blob] : cases) {
        std::span<const uint8_t> input = blob;
        Bytes output{7};
        EXPECT_THROW(LZMAHelper::Decompress(input, output), InvalidDataError) << name;
        EXPECT_EQ(output, Bytes{7}) << name;
        // Reserving the claimed 256 MB before decoding would fail here.
        EXPECT_LT(output.capacity(), 1u << 20) << name;
    }
}

TEST(LZMAHelper, CompressesStreamsAndFilesAndKeepsTheOldFileAfterAnError) {
    const support::TempFolder folder;
    const auto read = [&](const char* name) {
        return (std::ostringstream() << std::ifstream(folder / name).rdbuf()).str();
    };
    const std::string text(5000, 'x');
    // The temporary stream closes at the end of the statement, so the file is complete before it
    // is compressed.
    std::ofstream(folder / "plain") << text;
    LZMAHelper::CompressFile(folder / "plain", folder / "blob");
    LZMAHelper::DecompressFile(folder / "blob", folder / "back");
    // Plain text is no valid blob. This call and the next both fail with "back" as their target,
    // which must keep its text.
    EXPECT_THROW(LZMAHelper::DecompressFile(folder / "plain", folder / "back"), InvalidDataError);
    EXPECT_THROW(LZMAHelper::CompressFile(folder / "missing", folder / "back"), IOError);
    EXPECT_THROW(LZMAHelper::CompressFile(folder / "plain", folder / "missing/blob"), IOError);
    EXPECT_EQ(read("back"), text);

    std::stringstream input(text), output;
    LZMAHelper::Compress(input, output);
    // The stream and file forms must produce identical bytes.
    EXPECT_EQ(output.str(), read("blob"));
}

}  // namespace
}  // namespace zevrin
