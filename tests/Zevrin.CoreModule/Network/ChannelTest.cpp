#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <thread>

#include "LoopbackPeer.h"
#include "TestMessages.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Network/NetClientIOCP.h"
#include "support/core/LogCapture.h"

namespace zevrin::nettest {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;
using ErrorCode = NetClient::ErrorCode;
using Status = NetClient::Status;

constexpr int kTimeout = 10000;
constexpr int kPingGap = 3000;

void WaitUntil(const std::function<bool()>& done) {
    const auto deadline = std::chrono::steady_clock::now() + 30s;
    while (!done()) {
        if (std::chrono::steady_clock::now() > deadline) throw Error("waited in vain");
        std::this_thread::sleep_for(100us);
    }
}

class Channel : public testing::Test, public INetEventHandler {
protected:
    Channel() { MakeChannel(); }
    ~Channel() override {
        if (channel) channel->Dispose();
    }

    void MakeChannel() {
        channel = std::make_shared<NetClientIOCP>(kTimeout, kPingGap, 2048, 1024, true);
        channel->SetNetEventHandler(this);
    }

    std::future<ConnectResult> StartConnect(const std::string& address) {
        const auto promise = std::make_shared<std::promise<ConnectResult>>();
        auto result = promise->get_future();
        channel->Connect(address, [promise](ConnectResult outcome, auto) { promise->set_value(outcome); });
        return result;
    }

    void Connect() {
        peer.Listen();
        if (StartConnect(peer.Address()).get() != ConnectResult::success) throw Error("cannot connect");
        peer.Accept();
    }

    /// Sends the bytes and waits until the channel has received them. The bytes of two calls therefore never arrive in
    /// one read.
    void Deliver(ConstSegment bytes) {
        const auto total = channel->TotalRecivedBytes() + std::ssize(bytes);
        peer.Send(bytes);
        WaitUntil([&] { return channel->TotalRecivedBytes() == total; });
    }

    /// Returns the number in the next message that the peer receives.
    int32_t NextNumber() {
        const PacketPtr packet = peer.Receive();
        if (!packet) throw Error("the channel closed");
        return packet->TryGet<Numbered>()->number;
    }

    std::vector<ErrorCode> Disconnects() {
        std::lock_guard lock(mMutex);
        return mDisconnects;
    }

    std::vector<ErrorCode> AwaitDisconnect() {
        WaitUntil([&] { return !Disconnects().empty(); });
        return Disconnects();
    }

    bool OnNetDisconnect(ErrorCode ec) override {
        std::lock_guard lock(mMutex);
        mDisconnects.push_back(ec);
        return true;
    }

    bool Dispatch(Packet& p) override {
        if (!p.Is<Numbered>()) return false;
        seen.push_back(p.TryGet<Numbered>()->number);
        return onNumber(seen.back());
    }

    LogCapture log;
    LoopbackPeer peer;
    std::shared_ptr<NetClient> channel;
    std::vector<int> seen;
    std::function<bool(int)> onNumber = [](int) { return true; };

private:
    std::mutex mMutex;
    std::vector<ErrorCode> mDisconnects;
};

TEST_F(Channel, ReportsWhyItCannotConnect) {
    EXPECT_EQ(StartConnect("no port").get(), ConnectResult::invalidAddress);
    EXPECT_EQ(StartConnect("127.0.0.1:65536").get(), ConnectResult::invalidAddress);
    EXPECT_THAT(log.Errors(), IsEmpty());
    EXPECT_EQ(log.Count(LogLevel::Warn, "\"no port\""), 1);

    EXPECT_EQ(StartConnect("bad..name:1").get(), ConnectResult::failed);
    EXPECT_TRUE(log.TakeError("bad..name"));

    EXPECT_EQ(StartConnect(peer.Address()).get(), ConnectResult::failed);
    EXPECT_TRUE(log.TakeError("connect[" + peer.Address() + "] failed! "));
    channel->SendPacket(Numbered{});
    EXPECT_TRUE(log.TakeError("SendPacket failed! Client status = [ConnectFailed]"));
}

TEST_F(Channel, ConnectsByHostName) {
    peer.Listen();
    const std::string host = "127.1";  // not a literal address, but resolved without a name server
    EXPECT_EQ(StartConnect(host + peer.Address().substr(peer.Address().rfind(':'))).get(), ConnectResult::success);
    EXPECT_EQ(channel->RemoteEndPoint()->ToString(), peer.Address());
}

TEST_F(Channel, ARunningAttemptRefusesASecondOneAndFailsWhenCancelled) {
    peer.Stall();
    auto first = StartConnect(peer.Address());
    EXPECT_EQ(StartConnect(peer.Address()).get(), ConnectResult::connecting);
    EXPECT_TRUE(log.TakeError("NetClientIOCP is in Connecting!"));
    EXPECT_EQ(channel->GetStatus(), Status::Connecting);

    channel->Disconnect();
    EXPECT_EQ(first.get(), ConnectResult::failed);
    EXPECT_EQ(channel->GetStatus(), Status::Disconnect);
}

TEST_F(Channel, ADisposedAttemptCallsNoHandlerAndIsFreed) {
    peer.Stall();
    channel->Connect(peer.Address(), [](auto, auto) { ADD_FAILURE() << "called after Dispose"; });
    channel->Dispose();
    const std::weak_ptr<NetClient> weak = std::exchange(channel, nullptr);
    WaitUntil([&] { return weak.expired(); });
}

TEST_F(Channel, ReassemblesBlocksSplitAtEveryByte) {
    Connect();
    const Bytes first = NumberBlock({1, 2});
    const Bytes stream = first + NumberBlock({3});
    for (size_t split = 1; split < stream.size(); ++split) {
        seen.clear();
        Deliver(ConstSegment(stream).first(split));
        channel->Update(0);
        EXPECT_EQ(seen.size(), split < first.size() ? 0u : 2u) << split;
        Deliver(ConstSegment(stream).subspan(split));
        channel->Update(0);
        EXPECT_THAT(seen, ElementsAre(1, 2, 3)) << split;
    }
}

TEST_F(Channel, TakesABurstLargerThanThePacketPoolInOrderAndWithoutErrors) {
    Connect();
    constexpr int kCount = 3000;
    std::jthread server([&] {
        for (int i = 0; i < kCount; i += 2) peer.Send(NumberBlock({i, i + 1}));
    });
    WaitUntil([&] { return channel->TotalRecivedBytes() > kCount * 8; });
    WaitUntil([&] {
        channel->Update(0);
        return seen.size() == kCount;
    });
    EXPECT_TRUE(std::ranges::is_sorted(seen));
}

TEST_F(Channel, KeepsEveryByteFromSeveralThreadsThroughAFullSocket) {
    Connect();
    // Together the messages are much larger than the kernel's buffers. The peer starts to read when all are queued.
    constexpr int kSenders = 4;
    constexpr int kEach = 100;
    const auto message = [](int sender, int number) {
        return Bulky{sender, number, Bytes(20011 + number, static_cast<uint8_t>(sender * kEach + number))};
    };
    std::vector<std::jthread> senders;
    for (int sender = 0; sender < kSenders; ++sender) {
        senders.emplace_back([&, sender] {
            for (int number = 0; number < kEach; ++number) channel->SendPacket(message(sender, number));
        });
    }
    senders.clear();

    std::array<int, kSenders> next{};
    for (int i = 0; i < kSenders * kEach; ++i) {
        const auto got = peer.Receive()->TryGet<Bulky>();
        ASSERT_EQ(got->number, next.at(got->sender)++);
        ASSERT_TRUE(got->payload == message(got->sender, got->number).payload);
    }
}

TEST_F(Channel, APacketQueuedJustAsASendEndsStillGoesOut) {
    Connect();
    // The other thread sends its packet at varying times around the end of the first send. Nothing else is sent in
    // between, so a packet that gets stuck in the queue is never received.
    std::atomic<int> started = -1;
    constexpr int kRounds = 2000;
    std::jthread other([&](const std::stop_token& stop) {
        for (int round = 0; round < kRounds; ++round) {
            while (started < round) {
                if (stop.stop_requested()) return;
                std::this_thread::yield();
            }
            const auto until = std::chrono::steady_clock::now() + round * 20ns;
            while (std::chrono::steady_clock::now() < until) continue;
            channel->SendPacket(Numbered{round});
        }
    });
    for (int round = 0; round < kRounds; ++round) {
        started = round;
        channel->SendPacket(Numbered{round});
        ASSERT_EQ(NextNumber(), round);
        ASSERT_EQ(NextNumber(), round);
    }
}

TEST_F(Channel, PacketsSentBeforeADisconnectArrive) {
    Connect();
    for (const int number : {1, 2}) channel->SendPacket(Numbered{number});
    channel->Disconnect();
    for (const int number : {1, 2}) EXPECT_EQ(NextNumber(), number);
    EXPECT_FALSE(peer.Receive());
    EXPECT_THAT(Disconnects(), IsEmpty());
    EXPECT_FALSE(channel->RemoteEndPoint());
}

TEST_F(Channel, PingsAtIntervalsAndClosesWhenThePeerIsSilent) {
    Connect();
    int now = 0;
    channel->pingCreator = [&] { return Packet::Creat(Numbered{now}); };
    const auto runTo = [&](int time) { channel->Update(time - std::exchange(now, time)); };

    for (const int time : {3000, 3001, 6001, 6002}) runTo(time);
    Deliver(Bytes{0});  // Any received byte restarts the time-out.
    runTo(6002 + kTimeout);
    EXPECT_TRUE(channel->Connected());
    runTo(6002 + kTimeout + 1);
    EXPECT_THAT(Disconnects(), ElementsAre(ErrorCode::HeartbeatTimeout));

    for (const int time : {3001, 6002, 6002 + kTimeout}) EXPECT_EQ(NextNumber(), time);
    EXPECT_FALSE(peer.Receive());
}

TEST_F(Channel, OnlyTheHeartbeatNoticesThatThePeerHasClosed) {
    Connect();
    channel->SetNetEventHandler(nullptr);
    peer.Close();
    std::this_thread::sleep_for(50ms);
    channel->Update(kTimeout);
    EXPECT_TRUE(channel->Connected());
    channel->Update(1);
    EXPECT_THAT(log.TakeErrors(), ElementsAre("OnNetError:HeartbeatTimeout"));
}

TEST_F(Channel, SendingToAClosedPeerIsASendErrorAndRaisesNoSignal) {
    Connect();
    peer.Close();
    std::this_thread::sleep_for(50ms);
    WaitUntil([&] {
        channel->SendPacket(Numbered{});
        return !channel->Connected();
    });
    EXPECT_THAT(AwaitDisconnect(), ElementsAre(ErrorCode::SendError));
    EXPECT_TRUE(log.TakeError("SocketError:"));
}

TEST_F(Channel, AResetIsReportedOnce) {
    Connect();
    peer.Abort();
    AwaitDisconnect();
    channel->OnNetError(ErrorCode::SendError);
    channel->Update(2 * kTimeout);
    EXPECT_THAT(Disconnects(), ElementsAre(ErrorCode::RecivedError));
}

TEST_F(Channel, ABrokenStreamEndsOnlyThePresentConnection) {
    Connect();
    peer.Send(NumberBlock({1}) + Words({INT32_MAX, INT32_MAX, 0, 0}));
    EXPECT_THAT(AwaitDisconnect(), ElementsAre(ErrorCode::RecivedError));
    EXPECT_TRUE(log.TakeError("impossible block length"));

    Connect();
    Deliver(NumberBlock({2}));
    channel->Update(0);
    EXPECT_THAT(seen, ElementsAre(2));
}

TEST_F(Channel, AfterAnErrorInAHandlerTheOtherPacketsFollowInTheNextFrame) {
    Connect();
    onNumber = [](int number) { return number == 2 ? throw Error("handler fault") : true; };
    Deliver(NumberBlock({1, 2, 3}));
    channel->Update(0);
    EXPECT_THAT(seen, ElementsAre(1, 2));
    EXPECT_TRUE(log.TakeError("handler fault"));
    Deliver(NumberBlock({4}));
    channel->Update(0);
    EXPECT_THAT(seen, ElementsAre(1, 2, 3, 4));
}

TEST_F(Channel, AHandlerMayEndTheChannelInTheMiddleOfDispatch) {
    const std::function<void()> endings[] = {
        [&] { channel->Disconnect(); },
        [&] { std::exchange(channel, nullptr)->Dispose(); },
    };
    for (const auto& end : endings) {
        seen.clear();
        MakeChannel();
        Connect();
        channel->pingCreator = [] { return Packet::Creat(Numbered{}); };
        onNumber = [&](int number) { return number == 2 ? (end(), false) : true; };
        Deliver(NumberBlock({1, 2, 3}));
        channel->Update(kPingGap + 1);
        EXPECT_THAT(seen, ElementsAre(1, 2));
        EXPECT_FALSE(peer.Receive());
    }
    EXPECT_THAT(Disconnects(), IsEmpty());
}

TEST_F(Channel, AHandlerMayReleaseTheChannel) {
    Connect();
    onNumber = [&](int) { return (channel = nullptr, false); };
    Deliver(NumberBlock({1, 2}));
    channel->Update(0);
    EXPECT_FALSE(peer.Receive());
}

TEST_F(Channel, LateCompletionsAfterTheChannelIsFreedDoNoHarm) {
    const Bytes block = NumberBlock({1, 2, 3});
    for (int round = 0; round < 40; ++round) {
        MakeChannel();
        Connect();
        if (round % 10 == 0) {  // Fills the socket, so that a send has to wait.
            for (int i = 0; i < 200; ++i) channel->SendPacket(Bulky{.payload = Bytes(30000)});
        }
        for (int i = 0; i < round; ++i) peer.Send(block);
        const std::weak_ptr<NetClient> weak = std::exchange(channel, nullptr);
        while (peer.Receive()) continue;
        WaitUntil([&] { return weak.expired(); });
    }
    EXPECT_THAT(Disconnects(), IsEmpty());
}

TEST_F(Channel, TheLatestRequestGetsTheFirstReplyThatTheHandlerDoesNotTake) {
    Connect();
    std::vector<int> replies;
    onNumber = [](int number) { return number == 1; };
    channel->Request<Numbered>(Numbered{8}, [](Numbered*) { ADD_FAILURE() << "replaced"; });
    channel->Request<Numbered>(Numbered{9}, [&](const Numbered* reply) {
        replies.push_back(reply->number);
        channel->Request<Numbered>(Numbered{}, [&](Numbered* second) { replies.push_back(-second->number); });
    });
    for (const int number : {8, 9}) EXPECT_EQ(NextNumber(), number);
    Deliver(NumberBlock({1, 2, 3, 4}));
    channel->Update(0);
    EXPECT_THAT(replies, ElementsAre(2, -3));
}

TEST_F(Channel, BrokenRepliesUnregisteredTypesAndDestroyedOwnersAreHandled) {
    Connect();
    onNumber = [](int) { return false; };
    bool gotNull = false;
    channel->Request<Bulky>(Numbered{}, [&](Bulky* reply) { gotNull = !reply; });
    channel->Request<Unregistered>(Numbered{}, [](Unregistered*) { ADD_FAILURE() << "has no code"; });
    {
        const Tracked window;
        channel->Request<Numbered>(Numbered{}, &window, [](Numbered*) { ADD_FAILURE() << "its owner is gone"; });
    }
    Deliver(Words({20, 20, TypeCodeOf<Bulky>, 8, 0, 12, 0}) + NumberBlock({1}));
    channel->Update(0);
    EXPECT_TRUE(gotNull);
    EXPECT_TRUE(log.TakeError("TryGetCode failed![Unregistered]"));
    EXPECT_TRUE(log.TakeError("EndOfStreamError"));
}

TEST_F(Channel, TheLogNamesEachFaultyMessageOnce) {
    Connect();
    channel->SetNetEventHandler(nullptr);
    const Bytes tooShort = Words({12, 12, TypeCodeOf<Bulky>, 12, 0}), tooLong = Words({16, 16, kNumbered, 16, 1, 2});
    for (int repetition = 0; repetition < 2; ++repetition) {
        channel->Request<Bulky>(Numbered{}, [](Bulky* reply) { EXPECT_FALSE(reply); });
        channel->Request<Numbered>(Numbered{}, [](Numbered* reply) { EXPECT_EQ(reply->number, 1); });
        Deliver(tooShort + tooLong + Words({12, 12, 77, 12, 0}) + NumberBlock({1}));
        channel->Update(0);
    }
    EXPECT_THAT(log.TakeErrors(), ElementsAre(Format("Packet[{0}]:zevrin::nettest::Bulky with a body of 4 bytes: "
                                                     "EndOfStreamError: read beyond the end of the buffer",
                                                     TypeCodeOf<Bulky>)));
    EXPECT_THAT(
        log.Warnings(),
        ElementsAre(Format("Packet[{0}]:zevrin::nettest::Numbered with a body of 8 bytes: 4 bytes too many", kNumbered),
                    "Packet[77]:unknow type!77 with a body of 4 bytes: ignored"));
}

}  // namespace
}  // namespace zevrin::nettest
