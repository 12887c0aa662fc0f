#include <algorithm>
#include <thread>
#include <vector>

#include "Figure.h"
#include "Zevrin.CoreModule/Network/PacketRcver.h"
#include "gameProtocal/__ClassList.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/RemoteUnit.h"
#include "gameProtocal/tyrsk/UnitState.h"

namespace {

using namespace zevrin;
using namespace tyrsk;

constexpr int kBlocks = 250;
constexpr int kMessagesPerBlock = 4;
/// The size of the game channel's receive buffer. Reads split the message blocks as they do in the game.
constexpr size_t kReadSize = 2048;

/// Returns the messages of a crowded fight. Each block moves, hurts and changes one unit.
std::vector<uint8_t> MakeStream() {
    ByteBuffer stream;
    for (int32_t id = 1; id <= kBlocks; ++id) {
        const PacketPtr block[kMessagesPerBlock] = {
            Packet::Creat(NET_SIS_synchronize_walk{.dw_role_id = id, .dstPos0 = 12.5f, .bIsWalk = true}),
            Packet::Creat(NET_SIS_role_hp_change{.dw_role_id = id, .bCrit = true, .nHPChange = -40}),
            Packet::Creat(NET_SIS_single_remote_att_change{.dw_role_id = id, .eType = 1, .nValue = 960}),
            Packet::Creat(NET_SIS_mutiple_remote_att_change{.dw_role_id = id, .value = {{1, 960}, {2, 300}, {5, 7}}}),
        };
        WriteBlock(stream, block);
    }
    return {stream.GetAllReadBuff().begin(), stream.GetAllReadBuff().end()};
}

/// Whether the packet contains a `Message` that can be decoded.
template <class Message>
bool Decodes(const Packet& packet) {
    return packet.Is<Message>() && packet.TryGet<Message>()->dw_role_id > 0;
}

class Receiver {
public:
    /// Returns the number of messages decoded.
    int64_t Take(ConstSegment stream) {
        int64_t decoded = 0;
        for (size_t offset = 0; offset < stream.size(); offset += kReadSize) {
            mRcver.PushData(stream.subspan(offset, std::min(kReadSize, stream.size() - offset)));
            while (mRcver.Build(mQueue)) continue;
            while (mQueue.Count() > 0) {
                const PacketPtr packet = mQueue.Dequeue();
                decoded += Decodes<NET_SIS_synchronize_walk>(*packet) || Decodes<NET_SIS_role_hp_change>(*packet) ||
                           Decodes<NET_SIS_single_remote_att_change>(*packet) ||
                           Decodes<NET_SIS_mutiple_remote_att_change>(*packet);
            }
        }
        return decoded;
    }

private:
    PacketRcver mRcver;
    PacketQueue mQueue;
};

void dispatch(benchmark::State& state) {
    // Starts a second thread once. Until then the C++ library uses cheaper locks than in the client, which always has
    // several threads.
    std::thread([] {}).join();
    __ClassList::EnsureInitialized();
    const std::vector<uint8_t> stream = MakeStream();
    Receiver receiver;
    receiver.Take(stream);

    int64_t decoded = 0;
    const uint64_t allocationsBefore = bench::Allocations();
    const double start = bench::Now();
    for (auto _ : state) decoded += receiver.Take(stream);
    const double seconds = bench::Now() - start;
    const uint64_t allocations = bench::Allocations() - allocationsBefore;

    if (decoded != state.iterations() * kBlocks * kMessagesPerBlock) return state.SkipWithError("messages were lost");
    bench::ReportAtLeast("dispatch", static_cast<double>(decoded) / seconds / 1e6, 5, "M/s");
    bench::ReportAtMost("dispatch_allocations", static_cast<double>(allocations), 0, "allocations");
}
BENCHMARK(dispatch);

}  // namespace
