#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk::guild {

/// Client: requests the guild's buildings. A building is a formation on a map.
struct NET_C2S_GetGuildZhenFaList {};

/// Server: all buildings of the guild.
struct NET_S2C_InitGuildZhenFa {
    std::vector<dulm::ZhenFaSync> sData{};
};

/// Server: a building of the guild was added or changed.
struct NET_S2C_UpdateGuildZhenFa {
    dulm::ZhenFaSync sData{};
};

/// Client: places a building of the guild on the current map.
struct NET_C2S_CreateGuildZhenFa {
    int32_t dwTypeId{};  // MonsterTmpl id
    float fPosX{};
    float fPosZ{};
};

/// Server: the result of placing a building.
struct NET_S2C_CreateGuildZhenFa {
    int32_t nError{};
};

/// Client: dismantles a building of the guild.
struct NET_C2S_RemoveGuildZhenFa {
    int32_t nId{};
};

/// Server: the result of dismantling a building.
struct NET_S2C_RemoveGuildZhenFa {
    int32_t nError{};
    int32_t nId{};
};

}  // namespace tyrsk::guild
