#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "TestMessages.h"
#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/Network/PacketRcver.h"
#include "Zevrin.CoreModule/Network/PacketSnder.h"
#include "support/core/LogCapture.h"

namespace zevrin::nettest {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

PacketQueue Cut(const Bytes& stream) {
    PacketRcver receiver;
    PacketQueue packets;
    receiver.PushData(stream);
    while (receiver.Build(packets)) continue;
    return packets;
}

Bytes Drain(PacketSnder& sender) {
    Bytes bytes;
    std::array<uint8_t, 7> piece;
    while (const size_t count = sender.WriteTo(piece)) bytes.insert(bytes.end(), piece.begin(), piece.begin() + count);
    return bytes;
}

struct EmptyHotMessage : HotDataObject {
    void Encode(IWritableBuffer&) const override {}
    void Decode(IReadableBuffer&) override {}
    std::string ToFormatString(std::string_view) const override { return {}; }
    void Clear() override {}
    void ReleaseToCache() override {}
    int32_t GetTypeCode() const override { return 77; }
};

TEST(Packet, CanBeDecodedRepeatedlyAndRejectsAShortBody) {
    LogCapture log;
    const PacketPtr packet = Packet::Creat(Numbered{5}, false);
    packet->msgData.Seek(1);
    EXPECT_EQ(packet->TryGet<Numbered>()->number, 5);
    EXPECT_FALSE(packet->TryGet<Bulky>());
    EXPECT_EQ(packet->TryGet<Numbered>()->number, 5);
    EXPECT_EQ(packet->msgData.Position(), 1);
    EXPECT_TRUE(log.TakeError("EndOfStreamError"));
    EXPECT_EQ(ObjectCache::Get<Bulky>()->sender, 0) << "the half-decoded message went back uncleared";

    EXPECT_EQ(packet->ToString(), Format("Packet[{0}]:zevrin::nettest::Numbered", kNumbered));
    EXPECT_EQ(Packet::Creat(Unregistered{})->ToString(), "Packet[0]:unknow type!0");
}

TEST(Packet, IsClearedAndReturnedToThePoolWithItsLastReference) {
    PacketPtr first = Packet::Creat(Numbered{5});
    const Packet* const address = first.Get();
    PacketPtr kept(*first);
    first = nullptr;
    EXPECT_EQ(kept->TryGet<Numbered>()->number, 5);
    kept = nullptr;

    const PacketPtr again = Packet::Creat();
    EXPECT_EQ(again.Get(), address);
    EXPECT_EQ(again->msgDataTypeCode, 0);
    EXPECT_EQ(again->msgData.Length(), 0);
}

TEST(Packet, ThePoolFreesLargeBodiesWithoutAWarning) {
    constexpr int kLarge = 30'000;
    LogCapture log;
    for (int sent = 0; sent < 1000; ++sent) Packet::Creat()->msgData.WriteSpace(kLarge);
    EXPECT_LT(Packet::Creat()->msgData.Capacity(), kLarge);
    EXPECT_EQ(log.Count(LogLevel::Warn, "Packet new Counter"), 0);
}

TEST(Packet, ManyNewPacketsCauseOnlyAFewWarnings) {
    LogCapture log;
    std::vector<PacketPtr> flood(20'000);  // more packets than other tests in this process have created
    for (PacketPtr& packet : flood) packet = Packet::Creat();
    const int lines = log.Count(LogLevel::Warn, "Packet new Counter");
    EXPECT_GT(lines, 0);
    EXPECT_LT(lines, 8);
}

TEST(RefCounter, LogsAnErrorForOneReleaseTooMany) {
    struct Counted : RefCounter {
        void OnReleased() override { ++releases; }
        int releases = 0;
    } counted;
    LogCapture log;
    counted.Release();
    counted.Release();
    EXPECT_EQ(counted.releases, 1);
    EXPECT_THAT(log.TakeErrors(), ElementsAre("RefCounter error! RefCount < 0"));
}

TEST(ObjectCache, CreatesAPoolOnTheFirstReturnAndLogsOnlyExplicitOverflows) {
    LogCapture log;
    auto first = ObjectCache::Get<Unregistered>([](Unregistered& object) { object.number = 3; });
    EXPECT_FALSE(ObjectCache::TryGet<Unregistered>());
    first.ReleaseToCache();
    EXPECT_EQ(ObjectCache::TryGet<Unregistered>()->number, 0);

    std::vector<Pooled<Unregistered>> many(30);
    for (auto& object : many) object = ObjectCache::Get<Unregistered>();
    many.resize(1);
    EXPECT_THAT(ObjectCache::GetStateInfo(), HasSubstr("ObjectPool<Unregistered>[size = 17]\n"));
    EXPECT_FALSE(ObjectCache::Put(std::move(many[0])));
    EXPECT_THAT(log.TakeErrors(), ElementsAre("ObjectPool<zevrin::nettest::Unregistered> is full!! capacity = 16"));
}

TEST(Framing, WritesTheExactBytes) {
    PacketSnder sender;
    sender.Push(*Packet::Creat(Numbered{5}));
    sender.Push(*Packet::Creat(EmptyHotMessage()), true);
    EXPECT_EQ(Drain(sender), Words({8, 77, 8, 12, kNumbered, 12, 5}));
    EXPECT_FALSE(sender.HasSendingData());
    EXPECT_EQ(NumberBlock({1, 2}), Words({24, 24, kNumbered, 12, 1, kNumbered, 12, 2}));
}

TEST(Framing, TakesFurtherPacketsOnlyWhileFewerThan1024BytesAreReady) {
    constexpr int kBulkyFrameOverhead = 22;
    for (const auto& [ready, framed] : {std::pair{1023, 16}, {1024, 0}}) {
        PacketSnder sender;
        sender.Push(*Packet::Creat(Bulky{.payload = Bytes(ready - kBulkyFrameOverhead)}), true);
        for (const int number : {1, 2}) sender.Push(*Packet::Creat(Numbered{number}));
        sender.WriteTo({});
        sender.ClearQue();
        EXPECT_EQ(std::ssize(Drain(sender)), ready + framed);
    }
}

TEST(Framing, AnEmptyBlockWaitsForSixteenBytes) {
    PacketRcver receiver;
    PacketQueue packets;
    receiver.PushData(Words({0, 0, 8}));
    EXPECT_FALSE(receiver.Build(packets));
    receiver.PushData(Words({8}));
    EXPECT_TRUE(receiver.Build(packets));
    receiver.PushData(Words({77, 8}));
    EXPECT_TRUE(receiver.Build(packets));
    EXPECT_EQ(packets.Dequeue()->msgDataTypeCode, 77);
}

TEST(Framing, RefusesBrokenBlocks) {
    const std::pair<Bytes, const char*> cases[] = {
        {Words({8, 9, 77, 8}), "网络解压缩还未实现!"},
        {Words({-8, -8, 77, 8}), "impossible block length"},
        {Words({5'242'871, 5'242'871, 77, 8}), "impossible block length"},
        {Words({8, 8, 77, 7}), "Packet Decode error! packetBodySize = -1, msgDataTypeCode = 77"},
        {Words({8, 8, 77, 8 + (1 << 20)}), "Packet Decode error! packetBodySize = 1048576"},
        {Words({8, 8, 77, INT32_MIN}), "Packet Decode error!"},
        {Words({8, 8, 77, 1 << 20}), "more bytes than have arrived"},
        {Words({16, 16, 77, 8, 1, 2}), ", after Packet[77]"},
    };
    for (const auto& [stream, text] : cases) EXPECT_THAT([&] { Cut(stream); }, ThrowsMessage<Error>(HasSubstr(text)));
    EXPECT_LT(Packet::Creat()->msgData.Capacity(), 1 << 19) << "a length field alone grew a packet";
}

TEST(Framing, AcceptsALargeBodyWithAWarning) {
    LogCapture log;
    EXPECT_EQ(Cut(Words({65543, 65543, 77, 65543}) + Bytes(65535)).Dequeue()->msgData.Length(), 65535);
    EXPECT_EQ(log.Count(LogLevel::Warn, "Packet Decode Warning! packetBodySize = 65535, msgDataTypeCode = 77"), 1);
}

TEST(Framing, FindsTheNextBlockAfterAPacketThatIsLongerThanItsBlock) {
    LogCapture log;
    PacketQueue packets = Cut(Words({12, 12, kNumbered, 16, 1}) + NumberBlock({2}));
    for (const int number : {1, 2}) EXPECT_EQ(packets.Dequeue()->TryGet<Numbered>()->number, number);
    EXPECT_THAT(log.TakeErrors(), ElementsAre("网络字节出错!尝试纠正"));
}

TEST(Framing, RefusesBrokenFrames) {
    for (const Bytes& stream : {Words({7}), Words({1 << 21}), Words({12, 77, 8, 0}), Words({8, 77, 12, 0})}) {
        ByteReader reader(stream);
        EXPECT_THROW(ReadFrame(reader), Error);
    }
}

}  // namespace
}  // namespace zevrin::nettest
