// Each test records the packets that its clients receive, in its own file in the build's folder "received".

#include "support/game/TrafficRecord.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Files.h"
#include "sandbox/Wiretap.h"
#include "support/core/TestPaths.h"

namespace support {
namespace {

class TrafficRecord : public testing::EmptyTestEventListener {
    static constexpr int kMostOfClass = 3;

    void OnTestStart(const testing::TestInfo& test) override {
        name = std::string(test.test_suite_name()) + "." + test.name();
        std::ranges::replace(name, '/', '.');
        sandbox::wiretap = Hear;
    }

    void OnTestEnd(const testing::TestInfo&) override {
        file.close();
        counts.clear();
    }

    static void Hear(const zevrin::Packet& packet) {
        if (++counts[packet.msgDataTypeCode] > kMostOfClass) return;
        if (!file.is_open()) {
            std::filesystem::create_directories(BuildPath("received"));
            file.open(BuildPath("received/" + name), std::ios::binary);
        }
        zevrin::ByteBuffer buffer;
        packet.Encode(buffer);
        file.write(reinterpret_cast<const char*>(buffer.GetAllReadBuff().data()), buffer.Length());
    }

    static inline std::string name;
    static inline std::ofstream file;
    static inline std::map<int32_t, int> counts;
};

[[maybe_unused]] const bool kRecordsTraffic = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new TrafficRecord);
    return true;
}();

}  // namespace
std::map<std::string, std::vector<zevrin::PacketPtr>> TrafficRecords() {
    namespace fs = std::filesystem;
    std::map<std::string, std::vector<zevrin::PacketPtr>> records;
    for (const fs::path& build : fs::directory_iterator(SourcePath("build"))) {
        if (!fs::is_directory(build / "received")) continue;
        for (const fs::path& file : fs::directory_iterator(build / "received")) {
            const auto bytes = engine::Files::ReadAllBytes(file);
            std::vector<zevrin::PacketPtr> packets;
            try {
                for (zevrin::ByteReader reader(bytes); reader.Available() > 0;)
                    packets.push_back(zevrin::Packet::DecodePacket(reader));
            } catch (const zevrin::Error&) {  // a test that was aborted leaves an incomplete packet
            }
            records[file.filename()] = std::move(packets);
        }
    }
    return records;
}

}  // namespace support
