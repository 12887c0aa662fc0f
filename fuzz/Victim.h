#pragma once

#include <memory>
#include <string>
#include <vector>

#include "HostileValues.h"
#include "gallery/Gallery.h"

namespace fuzz {

/// The client that the fuzzer attacks. It shows one picture of the gallery (tests/gallery). All pictures take turns, so
/// a new window is attacked as soon as the gallery has an entry for it.
///
/// Creating a victim takes as long as hundreds of inputs, so one victim receives many inputs. To reproduce an error,
/// you may need the inputs before it. The log names each victim, and the environment variable FUZZ_ENTRY names the
/// gallery entry to begin with.
class Victim {
public:
    /// Call this once for each input. Returns the present victim, or creates the next one when the present one has
    /// received enough inputs. `entryPattern` selects gallery entries.
    static Victim& Current(const char* entryPattern = ".");
    /// The present victim; null before the first input.
    static Victim* Last();

    /// Handles the packet as if the server had sent it. Ignores messages that send the player to a map until shortly
    /// before the victim is replaced, because loading a map takes long and closes the windows.
    void Receive(zevrin::Packet& packet) const;
    void Step() { driver->Step(); }
    static void Draw();

    /// Learns from all messages that this client receives.
    HostileValues values;

private:
    /// Shows picture number `picture` of the entry, or its last picture if it has fewer.
    Victim(const std::string& entry, int picture);
    void SuggestIds();
    /// Counts an input, and opens the window again if the last input has closed it. Returns false when the victim must
    /// be replaced.
    bool ServesAnother();

    zevrin::Runtime runtime;
    std::unique_ptr<testing::Test> fixture;
    support::Driver* driver = nullptr;
    bool isLastPicture = false;
    bool beganInGame = false;
    /// The top window of the picture; empty if there is none.
    std::string window;
    int inputs = 0;
    int inputsAstray = 0;
};

}  // namespace fuzz
