#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// One of the guild's level gifts.
struct tagGuildGiftInfo {
    int16_t nId{};
    int16_t nLevel{};
};

/// Client: claims a level gift.
struct NET_C2S_level_up_gift {
    int16_t nId{};
};

/// Server: the result of claiming a gift.
struct NET_S2C_level_up_gift_res {
    int32_t nErrorCode{};
    int16_t nGiftID{};
    int16_t nLevel{};
};

/// Server: all level gifts of the guild.
struct NET_S2C_upate_guild_gift {
    std::vector<tagGuildGiftInfo> GiftList{};
};

}  // namespace tyrsk::guild
