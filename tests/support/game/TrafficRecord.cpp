// Each test records the packets that its clients receive, in its own file in the build's folder "received".

#include "support/game/TrafficRecord.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Zevrin.CoreModule/ByteReader.h"
#include "engine/system/Files.h"
#include "sandbox/Wiretap.h"
#include "support/core/TestPaths.h"

namespace support {
namespace {

zevrin::ByteBuffer packets;

class TrafficRecord : public testing::EmptyTestEventListener {
    static constexpr int kMostOfClass = 3;

    void OnTestStart(const testing::TestInfo& test) override {
        name = std::string(test.test_suite_name()) + "." + test.name();
        std::ranges::replace(name, '/', '.');
        sandbox::wiretap = Hear;
    }

    void OnTestEnd(const testing::TestInfo&) override {
        if (!counts.empty()) engine::Files::WriteAllBytes(BuildPath("received/" + name), packets.GetAllReadBuff());
        counts.clear();
        packets.Clear();
    }

    static void Hear(const zevrin::Packet& packet) {
        if (++counts[packet.msgDataTypeCode] > kMostOfClass) return;
        packet.Encode(packets);
    }

    static inline std::string name;
    static inline std::map<int32_t, int> counts;
};

[[maybe_unused]] const bool kRecordsTraffic = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new TrafficRecord);
    return true;
}();

}  // namespace

std::map<std::string, std::vector<zevrin::PacketPtr>> TrafficRecords() {
    std::map<std::string, std::vector<zevrin::PacketPtr>> records;
    for (const std::string& build : engine::Files::ListFolders(SourcePath("build"))) {
        const std::string folder = SourcePath("build/" + build + "/received/");
        for (const std::string& file : engine::Files::List(folder)) {
            const auto bytes = engine::Files::ReadAllBytes(folder + file);
            std::vector<zevrin::PacketPtr>& packets = records[file];
            for (zevrin::ByteReader reader(bytes); reader.Available() > 0;)
                packets.push_back(zevrin::Packet::DecodePacket(reader));
        }
    }
    return records;
}

}  // namespace support
