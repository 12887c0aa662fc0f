#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk::guild {

/// Client: asks for the guild's builds.
struct NET_C2S_GetGuildZhenFaList {};

/// Server: every build of the guild.
struct NET_S2C_InitGuildZhenFa {
    std::vector<dulm::ZhenFaSync> sData{};
};

/// Server: a build was added or changed.
struct NET_S2C_UpdateGuildZhenFa {
    dulm::ZhenFaSync sData{};
};

/// Client: places a build on the current map.
struct NET_C2S_CreateGuildZhenFa {
    int32_t dwTypeId{};  // MonsterTmpl id
    float fPosX{};
    float fPosZ{};
};

/// Server: the result of placing a build.
struct NET_S2C_CreateGuildZhenFa {
    int32_t nError{};
};

/// Client: dismantles a build.
struct NET_C2S_RemoveGuildZhenFa {
    int32_t nId{};
};

/// Server: the result of dismantling a build.
struct NET_S2C_RemoveGuildZhenFa {
    int32_t nError{};
    int32_t nId{};
};

}  // namespace tyrsk::guild
