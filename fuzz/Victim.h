#pragma once

#include <string>
#include <vector>

#include "HostileValues.h"
#include "support/game/PlayTest.h"

namespace fuzz {

/// A whole client that stands on a map of the sandbox with its windows open. Starting one takes seconds, so it serves
/// many inputs: a find may need those before it, and comes back with the same `-seed` and corpus.
class Victim {
public:
    /// A fresh one when the last has served its time or has left the map for good.
    static Victim& Current();
    Victim();

    /// As if it came from the server. A map takes as long to load as a hundred inputs take to run, so orders to go to
    /// one are held back until near the end of the client's life.
    void Receive(zevrin::ConstDataObjectRef message);
    /// Any window of the content, by any number, without a parameter, as a link in a chat line may ask for it.
    void OpenWindow(size_t number);

    support::Servers servers;
    support::Player player{servers};
    HostileValues values;

private:
    void SuggestTableIds();
    bool IsSpent();

    std::vector<std::string> windows;
    int inputs = 0;
    int inputsOffMap = 0;
};

}  // namespace fuzz
