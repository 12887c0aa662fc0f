/*
 * Stores new guild relations and raises one event for each real change.
 */
#include "gameCore/data/regions/GuildRelationRegion.h"

#include <utility>

#include "gameCore/data/GameEvents.h"

namespace tyrsk {
namespace {

template <class T>
void Update(T& known, const T& told) {
    // Stores first, so handlers read the new value. Enemies 5, 7, 0 becoming 7, 5, 0 also counts
    // as a change.
    if (std::exchange(known, told) != told) Raise(AllegianceChanged{});
}

}  // namespace

void GuildRelationRegion::UpdatePlayerLeagueGuildId(int32_t id) {
    Update(leagueGuildId, id);
}

void GuildRelationRegion::UpdatePlayerEnemyGuildId(int32_t id1, int32_t id2, int32_t id3) {
    Update(enemyGuildIds, {id1, id2, id3});
}

void GuildRelationRegion::UpdateCurrentSBKGuildId(int32_t id) {
    Update(castleGuildId, id);
}

}  // namespace tyrsk
