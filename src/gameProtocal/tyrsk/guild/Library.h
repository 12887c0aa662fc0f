#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// One skill book in the guild's library.
struct sGuildSkillStore {
    int32_t dwSkillId{};      // skill kind * 100 + 1
    int32_t nContribution{};  // the contribution that it costs to learn the skill
};

/// Client: requests the guild's library.
struct NET_C2S_GetGuildSkillStore {};

/// Server: all skill books in the guild's library.
struct NET_S2C_UpdateGuildSkillStore {
    std::vector<sGuildSkillStore> sInfo{};
};

/// Client: donates a skill book to the guild's library.
struct NET_C2S_GuildActivateSkillStore {
    int64_t n64ItemId{};
};

/// Server: the result of donating a book.
struct NET_S2C_GuildActivateSkillStore {
    int32_t nError{};
    sGuildSkillStore sInfo{};
};

/// Client: sets the price of a skill book.
struct NET_C2S_GuildChangeSkillContribution {
    int32_t dwSkillId{};
    int32_t nContribution{};
};

/// Server: the new price of a skill book.
struct NET_S2C_GuildChangeSkillContribution {
    int32_t nError{};
    int32_t dwSkillId{};
    int32_t nContribution{};
};

/// Client: learns a skill from the guild's library.
struct NET_C2S_LearnGuildSkillStore {
    int32_t dwSkillId{};
};

/// Server: the result of learning a skill from the guild's library.
struct NET_S2C_LearnGuildSkillStore {
    int32_t nError{};
};

}  // namespace tyrsk::guild
