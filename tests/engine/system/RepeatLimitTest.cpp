/*
 * Checks that a line repeated within a minute is logged up to a limit, while another line still
 * gets through and the omitted repeats are counted.
 */
#include "engine/system/RepeatLimit.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

TEST(RepeatLimitTest, ARepeatedLineDoesNotPushOutOthersButItsCountRemains) {
    std::vector<std::string> log;
    RepeatLimit limit([&](const std::string& line) { log.push_back(line); });
    const RepeatLimit::Clock::time_point start{std::chrono::hours(1)};
    for (int i = 0; i < 800; ++i) {
        limit.Write("full", start);
        if (i % 400 == 0) limit.Write("hit", start);
    }
    EXPECT_EQ(std::ranges::count(log, "full"), RepeatLimit::kMostPerMinute);
    EXPECT_EQ(std::ranges::count(log, "hit"), 2);

    log.clear();
    limit.Write("full", start + std::chrono::minutes(1));
    // Of 800 writes 10 were logged, which leaves 790 to announce before the new minute's first
    // line.
    EXPECT_THAT(log, testing::ElementsAre("790 more times: full", "full"));
    limit.Report();
    EXPECT_EQ(log.size(), 2u);
}

}  // namespace
}  // namespace engine
