#pragma once

#include <cstdint>

namespace config {
struct MonsterTmpl;
}

namespace tyrsk {

/// The parameter of "MonsterView".
struct MonsterData {
    /// The unit; 0 for the kind as such.
    int32_t dwID = 0;
    const config::MonsterTmpl* monsterTmpl = nullptr;
    /// The packed server date at which it began to grow; 0 for none.
    int32_t dwEvolveTime = 0;
};

}  // namespace tyrsk
