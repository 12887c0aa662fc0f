#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "pack/SourceFile.h"

namespace pack {

/// Gathers the faults in the content, so that one run reports them all.
struct Faults {
    template <class Work>
    void Catch(Work&& work) {
        try {
            work();
        } catch (const ContentError& error) {
            // A fault in a companion is met by every file that reads it.
            if (std::ranges::count(messages, error.what()) == 0) messages.push_back(error.what());
        }
    }

    std::vector<std::string> messages;
};

}  // namespace pack
