#pragma once

#include <string>
#include <vector>

#include "sandbox/world/Role.h"

namespace sandbox {

/// A line such as "/gm item 10001 5". Every area picks out its own words; the sandbox takes them from any account.
struct GmCommand {
    /// The member whom the player steers. It is on a map.
    Role& role;
    std::string word;
    std::vector<double> arguments;

    int32_t Number(size_t index, int32_t otherwise = 0) const;
};

}  // namespace sandbox
