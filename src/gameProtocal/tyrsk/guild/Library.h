#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// One book of the guild's library.
struct sGuildSkillStore {
    int32_t dwSkillId{};      // kind * 100 + 1
    int32_t nContribution{};  // the price of learning it
};

/// Client: asks for the guild's library.
struct NET_C2S_GetGuildSkillStore {};

/// Server: the whole library.
struct NET_S2C_UpdateGuildSkillStore {
    std::vector<sGuildSkillStore> sInfo{};
};

/// Client: donates a skill book.
struct NET_C2S_GuildActivateSkillStore {
    int64_t n64ItemId{};
};

/// Server: the result of donating a book.
struct NET_S2C_GuildActivateSkillStore {
    int32_t nError{};
    sGuildSkillStore sInfo{};
};

/// Client: sets a book's price.
struct NET_C2S_GuildChangeSkillContribution {
    int32_t dwSkillId{};
    int32_t nContribution{};
};

/// Server: a book's new price.
struct NET_S2C_GuildChangeSkillContribution {
    int32_t nError{};
    int32_t dwSkillId{};
    int32_t nContribution{};
};

/// Client: learns a skill from the library.
struct NET_C2S_LearnGuildSkillStore {
    int32_t dwSkillId{};
};

/// Server: the result of learning from the library.
struct NET_S2C_LearnGuildSkillStore {
    int32_t nError{};
};

}  // namespace tyrsk::guild
