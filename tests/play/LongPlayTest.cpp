// A short version of `./test bench soak`.

#include "support/game/LongPlay.h"

#include <gtest/gtest.h>

#include <array>

namespace {

using namespace support;

TEST(LongPlay, LoginsMapChangesFightsAndChatLeakNoMemory) {
    LongPlay play(10, EverydayWays().first(4));
    std::array<Footprint, 5> laps;
    for (Footprint& lap : laps) {
        play.LogIn();
        lap = play.PlayLap();
    }
    const std::span warm = std::span(laps).subspan(1);
    EXPECT_GE(play.Kills(), std::ssize(laps));
    EXPECT_LE(GrowthPercent(warm.first(2), warm.last(2)), 2);
    EXPECT_EQ(warm.back().listeners, warm.front().listeners);
}

}  // namespace
