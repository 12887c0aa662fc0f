#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameConfigs/Constants.h"

// The client's own records of guilds.

namespace tyrsk {

/// The ids 0 and -1 both mean "no guild".
constexpr bool IsGuild(int32_t guildId) {
    return guildId != 0 && guildId != -1;
}

/// A guild's conditions for applicants, except the level.
struct GuildJoinConditions {
    static constexpr int32_t kNone = -1, kAnySex = 2;

    int32_t nRootNum = kNone;  // a RoleSpiritRoot id
    int32_t nRootType = kNone;
    int32_t nWuXin = 0;
    int32_t nAttType = kNone;
    int32_t nAttValue = 0;
    int32_t bySex = 0;
    int32_t npkValue = 0;  // n > 0: more than n; n < 0: less than -n
};

/// The player's guild.
struct sGuildDesc : GuildJoinConditions {
    template <class T>
    using ByPosition = std::array<T, Constants::EGMP_End>;

    int32_t id = 0;
    int32_t leader_id = 0;  // a MonsterTmpl id in a system guild
    bool bSystem = false;
    int32_t byType = 0;
    int32_t cur_level = 0;
    int32_t topten = 0;
    int32_t money = 0, needMoney = 0;
    int32_t cur_member = 0, max_member = 0;
    int32_t experience = 0;
    int32_t competitiveMoney = 0;
    bool bSignUpAttact = false;
    std::string boradcast;  // the guild's tenet
    std::string symbol;

    std::string pos0Name, pos3Name, pos4Name, pos5Name, pos6Name;
    ByPosition<int32_t> posContribution{};
    ByPosition<int16_t> posLevel{};
    ByPosition<uint8_t> byPosWareExchange{}, byPosBookExchange{};

    int32_t nApplyLevel = 0;
    int32_t nAutoAgree = 0;
    bool nAutoKick = false;
    int32_t nKickYear = 0, nKickPKValue = 0, nKickKillMember = 0;

    int32_t n16WareBuylv = 0;
    int32_t bAutoDel = 0;

    int32_t dwLeagueID = 0, dwApplyLeagueID = 0;
    int32_t dwLeagueTime = 0;  // packed date
    /// The enemy guilds by id, each with the packed date on which the war began.
    OrderedMap<int32_t, int32_t> mapWarGuild;
};

/// A row of the list of guilds.
struct GuildInfo : GuildJoinConditions {
    int32_t id = 0;
    int32_t dwLearderId = 0;  // a MonsterTmpl id in a system guild
    bool isSystem = false;
    uint8_t byType = 0;
    int32_t level = 0;
    int32_t memberCount = 0, maxMemberCount = 0;
    int32_t conditionLevel = 0;
    std::string announcement;
    /// Whether the player has applied to this guild.
    bool isStateAskFor = false;
    uint8_t diplomacy = Constants::EGDS_neutral;

    int32_t Identity() const { return id; }
};

struct GuildBook {
    int32_t skillID = 0;  // a short skill id
    int32_t contribution = 0;

    int32_t Identity() const { return skillID; }
};

struct GuildBuild {
    int32_t buildID = 0;
    int32_t typeID = 0;  // a MonsterTmpl id
    int32_t mapID = 0;
    Vec2 location{};
    float hp = 0;

    int32_t Identity() const { return buildID; }
};

}  // namespace tyrsk
