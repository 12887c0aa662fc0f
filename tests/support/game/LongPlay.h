#pragma once

#include <memory>
#include <span>

#include "support/game/PlayTest.h"
#include "support/game/WindowTour.h"

namespace sandbox {
class Role;
}

namespace support {

/// What a client holds.
struct Footprint {
    double heapBytes = 0;
    double nodes = 0;
    double listeners = 0;
};

/// A client that plays the same lap over and over: out to the wilds, an automatic fight with chat, back to the village
/// and through the windows. Every lap ends in the same state, so what grows from one to the next is a leak.
class LongPlay : private OwnFolder {
public:
    LongPlay(float fightSeconds, std::span<const Way> ways);

    /// Logs out first, if need be.
    void LogIn();
    Footprint PlayLap();

    /// Of the fights, so far.
    int Kills() const;

private:
    void Travel(int32_t mapId);
    void Fight();
    void Chat();

    const float fightSeconds;
    const std::span<const Way> ways;
    Servers servers;
    sandbox::Role& role;
    double heapWithoutClient = 0;
    std::unique_ptr<Client> player;
    int lines = 0;
};

/// By how many percent the later laps exceed the earlier ones, in the measure that has grown most. It compares means,
/// because what the pools hold after a lap depends on the luck of its fight.
double GrowthPercent(std::span<const Footprint> earlier, std::span<const Footprint> later);

}  // namespace support
