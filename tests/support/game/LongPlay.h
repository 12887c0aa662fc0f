#pragma once

#include <memory>
#include <span>

#include "support/game/PlayTest.h"
#include "support/game/WindowTour.h"

namespace sandbox {
class Role;
}

namespace support {

/// The memory and the objects that a client uses.
struct Footprint {
    double heapBytes = 0;
    double nodes = 0;
    double listeners = 0;
};

/// A client that repeats the same lap: it travels to the wilds, fights automatically and chats there, returns to the
/// village and opens the windows. Each lap ends in the same state, so everything that grows from lap to lap is a leak.
class LongPlay : private OwnFolder {
public:
    LongPlay(float fightSeconds, std::span<const Way> ways);

    /// Logs out first if necessary.
    void LogIn();
    Footprint PlayLap();

    /// Returns how many creatures the player has killed so far.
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

/// Returns by how many percent the later laps are above the earlier ones, for the number that has grown most. Compares
/// averages, because what is in the pools after a lap depends on the random course of its fight.
double GrowthPercent(std::span<const Footprint> earlier, std::span<const Footprint> later);

}  // namespace support
