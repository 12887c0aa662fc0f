#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk::dulm {

/// Client: requests the player's formations.
struct C2S_GetZhenFa {};

/// Server: all the player's formations.
struct S2C_InitZhenFa {
    std::vector<ZhenFaSync> sData{};
};

/// Server: a formation was added or changed.
struct S2C_UpdateZhenFa {
    ZhenFaSync sData{};
};

/// Client: sets a formation's PK mode.
struct C2S_ChangeZhenFaPkState {
    int32_t nId{};
    uint8_t byPkState{};
};

/// Server: a formation's new PK mode.
struct S2C_ChangeZhenFaPkState {
    int32_t nId{};
    uint8_t byPkState{};
};

/// Client: dismantles a formation.
struct C2S_RemoveZhenFa {
    int32_t nId{};
};

/// Server: the result of dismantling a formation.
struct S2C_RemoveZhenFa {
    int32_t nError{};
    int32_t nId{};
};

}  // namespace tyrsk::dulm
