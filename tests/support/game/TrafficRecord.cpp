// Each test leaves the first packets of each class that its clients received in the build's folder "received", one
// after another. The message fuzzer starts from them.

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>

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
}  // namespace support
