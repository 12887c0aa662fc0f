#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

/// The ally and the enemies of the player's guild, and the guild that holds the castle. Every change raises
/// AllegianceChanged.
class GuildRelationRegion {
public:
    int32_t playerLeagueGuildId() const { return leagueGuildId; }
    void UpdatePlayerLeagueGuildId(int32_t id);

    bool IsPlayerEnemyGuild(int32_t guildId) const {
        return guildId != 0 && guildId != -1 && std::ranges::find(enemyGuildIds, guildId) != enemyGuildIds.end();
    }
    void UpdatePlayerEnemyGuildId(int32_t id1, int32_t id2, int32_t id3);

    int32_t currentSBKGuildId() const { return castleGuildId; }
    void UpdateCurrentSBKGuildId(int32_t id);

private:
    int32_t leagueGuildId = 0;
    std::array<int32_t, 3> enemyGuildIds{};
    int32_t castleGuildId = 0;
};

}  // namespace tyrsk
