/*
 * Tests the binary message form from the bottom up: the growing byte buffer, the helpers for
 * single values, and the reflected encoder that walks a whole object. A sample object and its
 * exact bytes are shared by the object tests, which encode it, decode it over old content and
 * print it. The last tests fix the checksum that yields type codes, and the table that maps codes
 * to types. Many cases also check what remains after a refusal, such as the read position or the
 * buffer's length.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/ObjectPool.h"
#include "support/core/LogCapture.h"

namespace zevrin {
namespace sample {

struct Pair {
    uint8_t kind{};
    int32_t value{};
};

// The field order is part of the expected bytes and the expected debug text, so both must change
// with it.
struct Everything {
    bool flag{};
    int16_t level{};
    int64_t serial{};
    float speed{};
    FixedText<3> name{};
    Pair best{};
    std::vector<int16_t> ids{};
    std::vector<Pair> pairs{};
    std::vector<bool> marks{};
};

}  // namespace sample

namespace {

using namespace BufferExtension;
using Bytes = std::vector<uint8_t>;

// Encodes into a fresh buffer, so the result holds this object's bytes alone.
Bytes Encoded(ConstDataObjectRef object) {
    ByteBuffer buffer;
    Encode(buffer, object);
    return ReadAllBytes(buffer);
}

const sample::Everything kEverything{true,     -2,     0x0102030405060708, 1.5f,         "Li",
                                     {9, 300}, {1, 2}, {{7, 8}},           {true, false}};
// Fields follow one another in declaration order without padding, low byte first: level -2 gives
// FE FF. A list begins with a 16-bit count, so ids gives 2 0, then 1 0 and 2 0. The fixed text has
// no count and fills all three units, with a zero after "Li".
const Bytes kEverythingBytes{1,    0xFE, 0xFF, 8, 7, 6, 5, 4, 3, 2, 1, 0, 0, 0xC0, 0x3F, 'L', 0, 'i', 0, 0, 0, 9,
                             0x2C, 1,    0,    0, 2, 0, 1, 0, 2, 0, 1, 0, 7, 8,    0,    0,   0, 2,   0, 1, 0};

TEST(ByteBuffer, GrowsByHalfOrToTheNeededSize) {
    // Each triple is the first capacity, the needed one and the result. 100 grows by half to 150,
    // but half more than 1024 is only 1536, so 5000 is taken as it is. The smallest buffer goes to
    // 32 rather than 24, and 64 already suffices.
    for (auto [start, needed, grown] : {std::array{16, 17, 32}, {100, 101, 150}, {1024, 5000, 5000}, {64, 64, 64}}) {
        ByteBuffer buffer(start);
        buffer.WriteByte(42);
        buffer.EnsureCapacity(needed);
        EXPECT_EQ(buffer.Capacity(), grown);
        EXPECT_EQ(buffer.ReadByte(), 42);
    }
}

TEST(ByteBuffer, WarnsWhenLargeAndThrowsAtItsLimit) {
    LogCapture log;
    ByteBuffer buffer;
    buffer.EnsureCapacity(65534);
    EXPECT_THAT(log.Warnings(), testing::IsEmpty());
    buffer.EnsureCapacity(65535);
    EXPECT_EQ(log.Count(LogLevel::Warn, "ByteBuffer EnsureCapacity = 65535"), 1);

    // The limit itself is already refused, not just sizes above it.
    EXPECT_THROW(buffer.EnsureCapacity(ByteBuffer::MAX_CAPACITY), OutOfMemoryError);
    EXPECT_TRUE(log.TakeError("EnsureCapacity = 5242879"));
    buffer.WriteByte(1);
    // One byte is already written, so adding the largest int would overflow a plain int sum. The
    // length of 1 afterwards shows that nothing was reserved.
    EXPECT_THROW(buffer.WriteSpace(std::numeric_limits<int>::max()), OutOfMemoryError);
    EXPECT_EQ(buffer.Length(), 1);
}

TEST(ByteBuffer, AFailedReadKeepsThePosition) {
    const Bytes bytes{0xFF, 0xFF, 0xFF};
    ByteBuffer buffer(bytes);
    EXPECT_THROW(buffer.ReadInt32(), EndOfStreamError);
    EXPECT_THROW(buffer.ReadBytes(4), ArgumentOutOfRangeError);
    EXPECT_THROW(buffer.Skip(-1), ArgumentOutOfRangeError);
    EXPECT_THROW(buffer.WriteByte(0), NotSupportedError);
    // Reads the first two bytes, which proves that none of the failed calls above moved the
    // position.
    EXPECT_EQ(buffer.ReadInt16(), -1);
    buffer.Skip(-2);
    // The 24-bit read does not extend the sign: three FF bytes give 16777215, whereas two gave -1
    // above.
    EXPECT_EQ(buffer.ReadInt24(), 0xFFFFFF);
    EXPECT_THROW(buffer.ReadByte(), IndexOutOfRangeError);
}

TEST(ByteBuffer, KeepsUnreadBytesAndIsEmptyWhenTakenFromThePool) {
    {
        const auto buffer = ByteBuffer::Pool().Rent();
        // Five ints make 20 bytes. Skipping and discarding the first leaves 16, which the two
        // reads below take as the pairs 1, -1 and 0, -1.
        for (const int half : {0, 1, -1, 0, -1}) buffer->WriteInt32(half);
        buffer->Skip(4);
        buffer->DiscardReadBytes();
        EXPECT_EQ(buffer->Length(), 16);
        // The high half comes first: 1 and -1 join to 0x1FFFFFFFF. With a high half of 0, the low
        // half is returned as a signed int, so the next pair gives -1 and not 4294967295.
        EXPECT_EQ(buffer->ReadLong2(), 0x1FFFFFFFF);
        EXPECT_EQ(buffer->ReadLong2(), -1);
        buffer->EnsureCapacity(9000);
    }
    // The end of the block above gave the buffer back. The pool empties a buffer but keeps its
    // grown storage.
    const auto again = ByteBuffer::Pool().Rent();
    EXPECT_EQ(again->Length(), 0);
    EXPECT_GE(again->Capacity(), 9000);
}

TEST(Codec, WritesTheWireFormsAndReadsThemBack) {
    ByteBuffer buffer;
    WriteUTF8Array(buffer, {"é", ""});
    // A short float is a 16-bit integer in steps of 1/200: -1.237 * 200 = -247.4 is stored as -247
    // and reads back as -1.235. NaN becomes 0, and 200 is refused because 40000 exceeds 32767.
    WriteFloat16(buffer, -1.237f);
    WriteFloat16(buffer, std::numeric_limits<float>::quiet_NaN());
    EXPECT_THROW(WriteFloat16(buffer, 200), ArgumentError);
    EXPECT_THAT(buffer.GetAllReadBuff().size(), 12u);
    EXPECT_THAT(ReadAllBytes(buffer), testing::ElementsAre(2, 0, 2, 0, 0xC3, 0xA9, 0, 0, 0x09, 0xFF, 0, 0));
    buffer.Seek(0);
    EXPECT_THAT(ReadUTF8Array(buffer), testing::ElementsAre("é", ""));
    EXPECT_FLOAT_EQ(ReadFloat16(buffer), -1.235f);

    buffer.Clear();
    WriteFloat16Array(buffer, std::array{1.5f, -2.0f});
    WriteLong(buffer, -5);
    // The array was written with its count, but the fixed-size reader expects none, so the count
    // must be taken off first.
    EXPECT_EQ(ReadShort(buffer), 2);
    std::array<float, 2> halves{};
    ReadFloat16FixedArray(buffer, halves);
    EXPECT_EQ(halves, (std::array{1.5f, -2.0f}));
    EXPECT_EQ(ReadLong(buffer), -5);
}

TEST(Codec, RefusesImpossibleCounts) {
    // The first two bytes are the count: -1 in the first case, and 32767 with only four bytes
    // behind it in the second. A count of -1 means an empty text, but is an error for an array.
    const Bytes negative{0xFF, 0xFF, 1}, tooMany{0xFF, 0x7F, 1, 2, 3, 4};
    ByteReader reader(negative);
    EXPECT_EQ(ReadUTF8(reader), "");
    reader.Init(negative);
    EXPECT_THROW(ReadIntArray(reader), OutOfMemoryError);
    reader.Init(tooMany);
    EXPECT_THROW(ReadIntArray(reader), EndOfStreamError);
    reader.Init(tooMany);
    EXPECT_THROW(ReadUTF8(reader), ArgumentOutOfRangeError);

    ByteBuffer buffer;
    // 32768 is one more than a signed 16-bit count can hold. The check must precede the first
    // write, or a stray count would stay in the buffer.
    EXPECT_THROW(WriteUTF8(buffer, std::string(32768, 'x')), ArgumentError);
    EXPECT_THROW(WriteByteArray(buffer, Bytes(32768)), ArgumentError);
    EXPECT_EQ(buffer.Length(), 0);
    EXPECT_THROW(Encoded(sample::Everything{.ids = std::vector<int16_t>(32768)}), ArgumentError);
}

TEST(Codec, ANewTextReplacesTheWholeOldTextOfAField) {
    FixedText<8> wide = "Zhang";
    CodingHelper::EncodeUnicode("Li", wide);
    EXPECT_EQ(wide.Text(), "Li");
    // Too long a text is cut to the eight units of the field. The emoji below needs two units
    // where one is left, so it is dropped whole.
    wide = "一二三四五六七八九十";
    EXPECT_EQ(wide.Text(), "一二三四五六七八");
    wide = "一二三四五六七😀";
    EXPECT_EQ(wide.Text(), "一二三四五六七") << "half a pair is no character";
    // A zero inside the text does not end it; all three units are kept.
    wide = std::string("A\0B", 3);
    EXPECT_EQ(wide.Text().size(), 3u);

    LogCapture log;
    FixedUtf8<5> narrow = "Zhang";
    CodingHelper::EncodeUTF8("Li", narrow);
    // Two characters of three bytes each exceed the five bytes. Unlike the wide field, this one is
    // not cut: the error is logged and "Li" stays.
    CodingHelper::EncodeUTF8("太长", narrow);
    EXPECT_TRUE(log.TakeError("EncodeUTF8 failed! not enough space!"));
    EXPECT_EQ(narrow.Text(), "Li");
}

TEST(DataObject, EncodesAndDecodesEveryKindOfField) {
    EXPECT_EQ(Encoded(kEverything), kEverythingBytes);

    Bytes received = kEverythingBytes;
    received[0] = 7;  // Any byte except 0 means true.
    // Old content must vanish: the three pairs shrink to the single received one.
    sample::Everything decoded{.name = "old", .pairs = {{}, {}, {}}};
    ByteReader reader(received);
    Decode(reader, decoded);
    EXPECT_EQ(Encoded(decoded), kEverythingBytes);

    Clear(decoded);
    // A cleared object encodes to zeros, with three empty lists that still take two bytes each for
    // their counts: 32 bytes in total.
    EXPECT_EQ(Encoded(decoded), Bytes(TypeOf<sample::Everything>().minWireSize));
}

TEST(DataObject, DescribesItsFieldsForDebugging) {
    sample::Everything object = kEverything;
    // An empty list is printed as null, and a fixed text as the numbers of its units, including
    // unused ones.
    object.ids.clear();
    EXPECT_EQ(ToFormatString(object),
              "Everything{\r\n\tflag = True,\r\n\tlevel = -2,\r\n\tserial = 72623859790382856,\r\n\tspeed = 1.5,\r\n"
              "\tname = {76,105,0},\r\n\tbest = Pair{\r\n\t\tkind = 9,\r\n\t\tvalue = 300,\r\n\t},\r\n\tids = null,\r\n"
              "\tpairs = {\r\n\t\tPair{\r\n\t\t\tkind = 7,\r\n\t\t\tvalue = 8,\r\n\t\t}\r\n\t},\r\n"
              "\tmarks = {True,False},\r\n}");
}

TEST(CRC32, GivesTheSameSumsAsTheServers) {
    // Up to four characters are simply packed, first one highest: "A" gives 0x41000000. Mixing
    // starts with the fifth. A character outside ASCII counts as a question mark, 0x3F.
    const std::pair<const char*, uint32_t> cases[] = {{"", 0},
                                                      {"A", 0x41000000},
                                                      {"abcd", 0x61626364},
                                                      {"abcde", 0x7BF0FF0E},
                                                      {"BaseRoleSync", 0x59766720},
                                                      {"TalentSync", 0xD890C442},
                                                      {"仙a", 0x3F610000}};
    for (const auto& [text, sum] : cases) EXPECT_EQ(static_cast<uint32_t>(CRC32::GetCRC32ASCII(text)), sum) << text;
    EXPECT_EQ(CRC32::GetCRC32Unicode("abc"), 0x2EB46334);
    // The type code comes from the bare type name without its namespace, so renaming a struct
    // changes its code.
    EXPECT_EQ(TypeCodeOf<sample::Everything>, CRC32::GetCRC32ASCII("Everything"));
}

TEST(TypeCodeTable, KeepsTheFirstRegistration) {
    LogCapture log;
    TypeCodeTable table;
    table.AddType<sample::Pair>(-7);
    table.AddType<sample::Pair>(8);
    EXPECT_TRUE(log.TakeError("[zevrin::sample::Pair]duplicate add![8,-7]"));
    // Code and type must both be new. After either refusal the table is unchanged, as the lookups
    // below confirm.
    table.AddType<sample::Everything>(-7);
    EXPECT_TRUE(log.TakeError("typeCode[-7] conflit!"));

    EXPECT_EQ(table.TryGetType(-7), &TypeOf<sample::Pair>());
    EXPECT_EQ(table.TryGetType(8), nullptr);
    EXPECT_EQ(table.TryGetCode<sample::Everything>(), 0);
    EXPECT_EQ(table.ToFormatString(), "{\r\n\t-00007 : zevrin::sample::Pair,\r\n}");
}

}  // namespace
}  // namespace zevrin
