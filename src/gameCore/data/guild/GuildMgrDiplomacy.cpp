// Wars and leagues.

#include "gameBase/net/NetManager.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/data/regions/GuildRelationRegion.h"

namespace tyrsk {

using namespace guild;

// Gives the guild on the far side of a relation, or 0 when the player's guild is on neither side
// or either id fails IsGuild. With own guild 7, both (7, 9) and (9, 7) give 9, while (9, 12) gives
// 0, so a handler can tell that a message concerns two other guilds.
int32_t GuildMgr::OtherOf(int32_t first, int32_t second) const {
    if (!IsGuild(first) || !IsGuild(second)) return 0;
    return first == GetGuildId() ? second : second == GetGuildId() ? first : 0;
}

// A guild that FindGuildById does not find is skipped, and the state is not kept for a later
// entry.
void GuildMgr::SetDiplomacy(int32_t guildId, uint8_t state) {
    if (const auto info = FindGuildById(guildId); info && IsGuild(guildId)) info->diplomacy = state;
}

void GuildMgr::SendGainAllGuildDiplomacy() {
    if (lastGetAllDiplomacyTime.Passes(guildList.empty())) NetManager::Send(NET_SIC_gain_all_guild_diplomacy{});
}

void GuildMgr::OnGainAllGuildDiplomacy(const NET_SIS_gain_all_guild_diplomacy& msg) {
    localGuildDesc.dwLeagueID = msg.dwLeagueGuildID;
    localGuildDesc.dwApplyLeagueID = msg.dwApplyLeagueID;
    SetDiplomacy(msg.dwLeagueGuildID, Constants::EGDS_league);
    SetDiplomacy(msg.dwApplyLeagueID, Constants::EGDS_apply);
    // These rows run last, so a row for the league or applied guild overrides the state set just
    // above.
    for (const sGuildDiplomacy& relation : msg.guildInfo) SetDiplomacy(relation.dwGuildId, relation.byDiplomacy);
    UpdateGuildViewData();
}

void GuildMgr::SendGainAllGuildDiplomacyInfo() {
    if (lastGetAllDiplomacyInfoTime.Passes(diplomacyInfoList.empty()))
        NetManager::Send(NET_SIC_gain_all_diplomacy_info{});
}

void GuildMgr::OnGainAllGuildDiplomacyInfo(const NET_SIS_gain_all_diplomacy_info& msg) {
    // 0 and 1 start a new list, while 2 and above append to it, so the list can arrive in several
    // messages.
    if (msg.b_Init <= 1) diplomacyInfoList.clear();
    diplomacyInfoList.insert(diplomacyInfoList.end(), msg.guildInfo.begin(), msg.guildInfo.end());
    UpdateGuildViewData();
}

// Wars

void GuildMgr::SendDeclareWar(int32_t id) {
    NetManager::Send(NET_SIC_guild_declare_war{id});
}

// A second call for the same guild overwrites its time.
void GuildMgr::AddWarGuild(int32_t id, int32_t time) {
    if (IsGuild(id)) localGuildDesc.mapWarGuild[id] = time;
}

// Marks the state in the guild list but leaves mapWarGuild and the enemy ids alone;
// OnDeclareWarSync maintains those.
void GuildMgr::OnDeclareWar(const NET_SIS_guild_declare_war& msg) {
    if (!Succeeded(msg.dwError)) return;
    SetDiplomacy(msg.dwGuildID, Constants::EGDS_war);
    UpdateGuildViewData();
}

void GuildMgr::OnDeclareWarSync(const NET_SIS_send_guild_declare_war_sync& msg) {
    const int32_t other = OtherOf(msg.dwDeclareID, msg.dwBeDeclareID);
    if (!other) return;
    if (msg.isStart)
        AddWarGuild(other, msg.dwTime);
    else
        localGuildDesc.mapWarGuild.erase(other);

    // Rebuilt from the whole map after the change above, so a war that has just ended drops out.
    std::vector<int32_t> enemies;
    for (const auto& [id, since] : localGuildDesc.mapWarGuild) enemies.push_back(id);
    // The region takes exactly three ids. Wars with 4 and 9 are passed as 4, 9, -1; no wars give
    // -1 three times, and ids past the third are cut off.
    enemies.resize(3, -1);
    Cache<GuildRelationRegion>().UpdatePlayerEnemyGuildId(enemies[0], enemies[1], enemies[2]);
    SetDiplomacy(other, msg.isStart ? Constants::EGDS_war : Constants::EGDS_neutral);
    UpdateGuildViewData();
}

// Leagues

void GuildMgr::SendInviteLeague(int32_t id, bool bLeague) {
    NetManager::Send(NET_SIC_invite_league{id, bLeague});
}

void GuildMgr::SendReplyLeague(int32_t id, bool bAgree) {
    NetManager::Send(NET_SIC_invite_league_result{id, bAgree});
}

void GuildMgr::SendRelieveLeague(int32_t id) {
    NetManager::Send(NET_SIC_relieve_league{id});
}

// Reads dwLeagueID, so callers must change that field first; 0 stands for no league.
void GuildMgr::UpdateLeagueGuildId() const {
    Cache<GuildRelationRegion>().UpdatePlayerLeagueGuildId(localGuildDesc.dwLeagueID);
}

void GuildMgr::OnInviteLeagu(const NET_SIS_invite_league& msg) {
    if (!Succeeded(msg.dwError)) return;
    // The side that sent the invitation decides the mark. With own guild 7, a message from 7 to 9
    // marks guild 9 as EGDS_apply, and one from 9 to 7 marks it as EGDS_request.
    const uint8_t pending = msg.dwGuildID == GetGuildId() ? Constants::EGDS_apply : Constants::EGDS_request;
    const int32_t other = OtherOf(msg.dwGuildID, msg.dwLeagueGuildID);
    SetDiplomacy(other, msg.bLeague ? pending : Constants::EGDS_neutral);
    if (other && !msg.bLeague && other == localGuildDesc.dwLeagueID) {  // an ally ends the league with the same message
        localGuildDesc.dwLeagueID = 0;
        UpdateLeagueGuildId();
    }
    UpdateGuildViewData();
}

void GuildMgr::OnReplyLeagu(const NET_SIS_invite_league_result& msg) {
    if (!Succeeded(msg.dwError)) return;
    if (const int32_t other = OtherOf(msg.dwInviteGuildID, msg.dwResGuildID)) {
        if (msg.bAgree) {
            localGuildDesc.dwLeagueID = other;
            localGuildDesc.dwApplyLeagueID = 0;
            // A league settles the other offers too: pending marks in both directions go back to
            // neutral, while wars stay as they are.
            for (const auto& info : guildList) {
                if (info->diplomacy == Constants::EGDS_apply || info->diplomacy == Constants::EGDS_request)
                    info->diplomacy = Constants::EGDS_neutral;
            }
        }
        SetDiplomacy(other, msg.bAgree ? Constants::EGDS_league : Constants::EGDS_neutral);
        UpdateGuildViewData();
    }
    // Also runs after a refusal or a reply between two other guilds, and then passes on the
    // unchanged id.
    UpdateLeagueGuildId();
}

void GuildMgr::OnRelieveLeagu(const NET_SIS_relieve_league& msg) {
    if (!Succeeded(msg.dwError)) return;
    // Either side may end the league, so the player's guild is looked for in both ids before the
    // league is cleared.
    if (msg.dwGuildID == GetGuildId() || msg.dwBeRelieveID == GetGuildId()) {
        localGuildDesc.dwLeagueID = 0;
        SetDiplomacy(OtherOf(msg.dwGuildID, msg.dwBeRelieveID), Constants::EGDS_neutral);
        UpdateGuildViewData();
    }
    UpdateLeagueGuildId();
}

}  // namespace tyrsk
