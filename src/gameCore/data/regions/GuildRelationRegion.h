#pragma once

#include <cstdint>

#include "gameBase/Prelude.h"

namespace tyrsk {

/// The ally and the enemies of the player's guild, and the guild that holds the castle.
class GuildRelationRegion {
public:
    int32_t playerLeagueGuildId() const { return leagueGuildId; }
    void UpdatePlayerLeagueGuildId(int32_t id) { leagueGuildId = id; }

    bool IsPlayerEnemyGuild(int32_t guildId) const {
        if (guildId == 0 || guildId == -1) return false;
        return guildId == playerEnemyGuildId1 || guildId == playerEnemyGuildId2 || guildId == playerEnemyGuildId3;
    }
    void UpdatePlayerEnemyGuildId(int32_t id1, int32_t id2, int32_t id3) {
        playerEnemyGuildId1 = id1;
        playerEnemyGuildId2 = id2;
        playerEnemyGuildId3 = id3;
    }

    int32_t currentSBKGuildId() const { return castleGuildId; }
    void UpdateCurrentSBKGuildId(int32_t id) { castleGuildId = id; }

private:
    int32_t leagueGuildId = 0;
    int32_t playerEnemyGuildId1 = 0;
    int32_t playerEnemyGuildId2 = 0;
    int32_t playerEnemyGuildId3 = 0;
    int32_t castleGuildId = 0;
};

}  // namespace tyrsk
