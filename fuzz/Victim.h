#pragma once

#include <memory>
#include <string>
#include <vector>

#include "HostileValues.h"
#include "gallery/Gallery.h"

namespace fuzz {

/// A client as one picture of the gallery shows it. The pictures take turns, so a new window is attacked as soon as it
/// has its entry, and one that stays shut there is a find.
///
/// Making a victim costs as much as hundreds of inputs, so it serves many, and a find may need those before it. The log
/// names each victim; FUZZ_ENTRY names the entry to begin with.
class Victim {
public:
    /// Once for each input. When the last one has served its time, the next picture of the entries that match.
    static Victim& Current(const char* entryPattern = ".");
    /// Null before the first input.
    static Victim* Last();

    /// As if it came from the server. A map takes long to load and closes the windows, so orders to go to one are held
    /// back until near the end of the victim's life.
    void Receive(zevrin::Packet& packet) const;
    void Step() { driver->Step(); }
    static void Draw();

    /// Has learnt from all that this client was sent.
    HostileValues values;

private:
    /// Without such a picture, the entry's last.
    Victim(const std::string& entry, int picture);
    void SuggestIds();
    /// Counts an input, and opens again what the last one has closed, if that opens without a parameter.
    bool ServesAnother();

    zevrin::Runtime runtime;
    std::unique_ptr<testing::Test> fixture;
    support::Driver* driver = nullptr;
    bool isLastPicture = false;
    bool beganInGame = false;
    /// The picture's top window, if it has one.
    std::string window;
    int inputs = 0;
    int inputsAstray = 0;
};

}  // namespace fuzz
