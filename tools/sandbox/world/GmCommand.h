#pragma once

#include <string>
#include <vector>

#include "sandbox/world/Role.h"

namespace sandbox {

/// Raised for a console command such as "/gm item 10001 5". Each handler carries out its own commands. The sandbox
/// accepts commands from every account.
struct GmCommand {
    /// The controlled unit. It is on a map.
    Role& role;
    std::string word;
    std::vector<double> arguments;

    int32_t Number(size_t index, int32_t otherwise = 0) const;
};

}  // namespace sandbox
