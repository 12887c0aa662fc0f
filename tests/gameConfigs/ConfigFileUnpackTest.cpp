/*
 * Checks the pack format from both sides: WriteConfigPack builds packs, and ConfigFileUnpack reads
 * them back or rejects them. A pack is a header that lists names and blob sizes, followed by the
 * compressed blobs. The constructor checks the header and the sizes, while a blob is decompressed
 * only when its entry is requested, so the two kinds of damage show up at different calls.
 */
#include "gameConfigs/ConfigFileUnpack.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/LZMAHelper.h"
#include "gameConfigs/ConfigFilePack.h"

namespace tyrsk {
namespace {

using Bytes = std::vector<uint8_t>;
using testing::HasSubstr;
using testing::ThrowsMessage;
using zevrin::FormatError;

TEST(ConfigFileUnpack, TheWriterAndTheReaderUseTheSameFormat) {
    const Bytes blob = zevrin::LZMAHelper::Compress(Bytes{'h', 'i'});
    // The first two bytes hold the header's end, low byte first: 2 for this field, 2 for the name
    // length, 3 for "a/b" and 4 for the blob size make 11. The blob starts there.
    Bytes pack = {11, 0, 3, 0, 'a', '/', 'b', static_cast<uint8_t>(blob.size()), 0, 0, 0};
    pack.insert(pack.end(), blob.begin(), blob.end());

    EXPECT_EQ(WriteConfigPack({{"a/b", "hi"}}), pack);
    pack.resize(pack.size() + 64, 0xAB);  // a signature
    EXPECT_EQ(ConfigFileUnpack(pack).TryGetFileText("a/b"), "hi");
    // A header that ends right after its own size field is a valid pack without entries.
    EXPECT_THAT(ConfigFileUnpack(Bytes{2, 0}).GetFileList(), testing::IsEmpty());
}

TEST(ConfigFileUnpack, NamesMatchExactlyAndTheLaterEntryWins) {
    const ConfigFileUnpack pack(
        WriteConfigPack({{"b.txt", "old"}, {"码.dll", std::string("\0\xff", 2)}, {"empty", ""}, {"b.txt", "new"}}));

    // The repeated name is listed once, at its first position, but has the later content.
    EXPECT_THAT(pack.GetFileList(), testing::ElementsAre("b.txt", "码.dll", "empty"));
    EXPECT_EQ(pack.TryGetFileText("b.txt"), "new");
    EXPECT_EQ(pack.TryGetFileBytes("码.dll"), (Bytes{0, 0xff}));
    // An empty entry gives an empty text, which callers can tell from the nullopt of an unknown
    // name.
    EXPECT_EQ(pack.TryGetFileText("empty"), "");
    EXPECT_EQ(pack.TryGetFileText("B.txt"), std::nullopt);
}

TEST(ConfigFileUnpack, TheErrorForAMalformedHeaderNamesTheFile) {
    std::vector<Bytes> packs = {
        {1, 0},                                     // the header's end lies inside the field for its size
        {0xff, 0xff},                               // negative header end
        {9, 0, 1, 0, 'a', 0xff, 0xff, 0xff, 0xff},  // negative blob length
        {9, 0, 1, 0, 'a', 0xff, 0xff, 0xff, 0x7f},  // blob beyond the end
        {6, 0, 1, 0, 'a', 0, 0, 0, 0, 0, 0, 0, 0},  // the entry ends beyond the header
    };
    const Bytes whole = WriteConfigPack({{"a", "first"}, {"b", "second"}});
    // Adds every proper prefix of a valid pack, from no bytes to all but the last, so a cut at any
    // position must be noticed.
    for (size_t size = 0; size < whole.size(); ++size) packs.emplace_back(whole.begin(), whole.begin() + size);

    for (const Bytes& pack : packs) {
        EXPECT_THAT([&] { ConfigFileUnpack(pack, "set0.bin"); }, ThrowsMessage<FormatError>(HasSubstr("set0.bin")))
            << testing::PrintToString(pack);
    }
}

TEST(ConfigFileUnpack, TheErrorForADamagedBlobNamesItsEntryAndOthersStayReadable) {
    Bytes bytes = WriteConfigPack({{"bad.json", "first"}, {"good.json", "second"}});
    // The header takes 2 + (2+8+4) + (2+9+4) = 31 bytes, so its end fits into the low byte and
    // bytes[0] is the index of the first blob.
    bytes[bytes[0]] = 0xff;  // the compression settings of the first blob
    const ConfigFileUnpack pack(bytes, "set0.bin");

    EXPECT_THAT([&] { pack.TryGetFileText("bad.json"); }, ThrowsMessage<FormatError>(HasSubstr("set0.bin: bad.json")));
    EXPECT_EQ(pack.TryGetFileText("good.json"), "second");
}

TEST(ConfigFileUnpack, TheWriterRefusesNamesThatOverflowTheHeader) {
    // Each length fits its two-byte field, but the header would end at 2 + 2 * 20006 = 40014,
    // beyond the 32767 that a signed 16-bit value can hold.
    EXPECT_THROW(WriteConfigPack({{std::string(20000, 'a'), ""}, {std::string(20000, 'b'), ""}}),
                 zevrin::ArgumentError);
}

}  // namespace
}  // namespace tyrsk
