#pragma once

#include <cstdint>

namespace config {
struct MonsterTmpl;
}

namespace tyrsk {

/// The parameter of "MonsterView".
struct MonsterData {
    /// The unit's id, or 0 to show the kind of monster in general.
    int32_t dwID = 0;
    const config::MonsterTmpl* monsterTmpl = nullptr;
    /// The packed server date on which the monster began to grow, or 0.
    int32_t dwEvolveTime = 0;
};

}  // namespace tyrsk
