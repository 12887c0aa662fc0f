// The list of guilds, applications and invitations, the members, and leaving a guild.

#include <algorithm>

#include "Zevrin.CoreModule/Events.h"
#include "engine/text/RichText.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/tools/StringTools.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/GuildTmpl.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {

using namespace guild;
using routes::IsPlayerRole;
using routes::TipKey;
using StringTools::ReplaceAll;

namespace {

// Puts higher levels first, then larger guilds: level 5 with 10 members comes before level 4 with
// 50. The comparison must stay strict, because sorting needs equal guilds to compare as false both
// ways.
bool SortGuild(const std::shared_ptr<GuildInfo>& s1, const std::shared_ptr<GuildInfo>& s2) {
    return std::tie(s1->level, s1->memberCount) > std::tie(s2->level, s2->memberCount);
}

// The configured text marks the member with *1 and the position with *2, so a translation can
// place them in either order.
std::string AppointmentLine(std::string_view key, const std::string& member, const std::string& position) {
    return ReplaceAll(ReplaceAll(StringConfig::GetValue(key), "*1", member), "*2", position);
}

}  // namespace

// The list of guilds

int GuildMgr::IndexOfGuild(int32_t id) const {
    // Gives -1 for an unknown id. The index holds only until the list changes, since
    // OnInitAllGuild sorts it again after each message.
    const auto found = std::ranges::find(guildList, id, &GuildInfo::id);
    return found != guildList.end() ? int(found - guildList.begin()) : -1;
}

// The cast turns a negative index into a huge number, so one comparison rejects both ends. The -1
// from IndexOfGuild therefore gives null.
std::shared_ptr<GuildInfo> GuildMgr::FindGuild(int index) const {
    return size_t(index) < guildList.size() ? guildList[index] : nullptr;
}

void GuildMgr::SendGetAllGuild() {
    if (lastGetAllGuildTime.Passes(guildList.empty())) NetManager::Send(NET_SIC_get_all_guild_info{});
}

void GuildMgr::OnInitAllGuild(const NET_SIS_get_all_guild_info& msg) {
    // Any value but 0 starts a new list, and 0 appends. OnInitAllMember reads its b_Init
    // differently: there 0 clears as well.
    if (msg.b_Init != 0) guildList.clear();
    for (const tagGuildWarInfo& row : msg.s_guildInfo) {
        // The first row for a guild wins; a repeated row does not refresh the entry that is
        // already there.
        if (FindGuildById(row.dwGuildID)) continue;
        const auto* tmpl = config::GuildTmpl::Find(row.byLevel);
        GuildInfo& info = *guildList.emplace_back(std::make_shared<GuildInfo>());
        // Assigns just the base part of the entry, so the fields filled in below are separate from
        // the join conditions.
        static_cast<GuildJoinConditions&>(info) = ConditionsOf(row);
        info.id = row.dwGuildID;
        info.dwLearderId = row.dwLearderId;
        info.isSystem = row.bSystem;
        info.byType = row.byType;
        info.level = row.byLevel;
        info.maxMemberCount = tmpl ? tmpl->guildPersonnel : 0;
        // A set bSystem counts as one more member, and the total is capped: with room for 30, a
        // system guild with 28 rows as 29, and one with 30 stays at 30. A level without a template
        // has a maximum of 0, which caps the count at 0 too.
        info.memberCount = std::min(row.nMemberNumber + row.bSystem, info.maxMemberCount);
        info.conditionLevel = row.nApplyLevel;
        info.announcement = CodingHelper::DecodeUnicode(row.szGuildSymbol);
        info.isStateAskFor = row.IsRequest;
        info.diplomacy = row.byDiplomacy;
    }
    // The whole list is sorted after each message, because appended rows may belong among earlier
    // ones. Guilds equal in level and size keep their order, and listeners are told only once the
    // order is final.
    std::ranges::stable_sort(guildList, SortGuild);
    listeners.Notify(&Listener::UpdateGuildList);
    UpdateGuildViewData();
}

// Applying

void GuildMgr::SendJoinGuildRecruit(int32_t id) {
    NetManager::Send(NET_SIC_join_guild_recruit{id});
}

void GuildMgr::SendLeaveGuildRecruit(int32_t id) {
    NetManager::Send(NET_SIC_leave_guild_recruit{id});
}

void GuildMgr::SendJoinAllGuildRecruit() {
    NetManager::Send(NET_SIC_join_all_guild_recruit{});
}

// The view is refreshed for this id even when the guild is not in the list.
void GuildMgr::SetApplied(int32_t guildId, bool applied) {
    if (const auto info = FindGuildById(guildId)) info->isStateAskFor = applied;
    UpdateGuildListViewData(guildId);
}

void GuildMgr::OnJoinGuildRecruit(const NET_SIS_join_guild_recruit& msg) {
    // A reply that arrives once the player already has a guild is dropped, with no tip and no
    // mark.
    if (!Succeeded(msg.dw_error) || IsGuild(GetGuildId())) return;
    TipKey("E_Guild_1002");
    SetApplied(msg.dw_guild_id, true);
}

void GuildMgr::OnLeaveGuildRecruit(const NET_SIS_leave_guild_recruit& msg) {
    if (!Succeeded(msg.dw_error)) return;
    TipKey("E_Guild_1003");
    SetApplied(msg.dwGuildID, false);
}

// Marks no guild as applied to; OnJoinGuildRecruitList does that for each id it receives.
void GuildMgr::OnJoinAllGuildRecruit(const NET_SIS_join_all_guild_recruit& msg) {
    if (Succeeded(msg.dwError)) TipKey("E_Guild_1001");
}

void GuildMgr::OnJoinGuildRecruitList(const NET_SIS_join_guild_recruit_list& msg) {
    for (const int32_t id : msg.dw_guild_id) SetApplied(id, true);
}

// Invitations

void GuildMgr::SendInviteJoinGuild(int32_t roleId) {
    NetManager::Send(
        NET_SIC_join_guild_request{.dw_request_player_id = roleId, .dw_guild_id = Instance().GetGuildId()});
}

void GuildMgr::OnInviteJoinGuild(const NET_SIS_join_guild_request& msg) {
    if (!Succeeded(msg.dw_error_code)) return;
    // The inviter gets this message too, as confirmation, and sees a tip. Any other receiver gets
    // the event that carries the invitation.
    if (IsPlayerRole(msg.dw_send_player_id)) return TipKey("E_Guild_1021");
    Raise(GuildInvitationReceived{msg});
}

// Expects the invitation from GuildInvitationReceived in obj; with any other content no answer is
// sent. The inviter's id becomes the receiver of the reply, and any nonzero isOK accepts.
void GuildMgr::InviteJoinGuildCallback(uint8_t isOK, const Any& obj) {
    const auto* invitation = obj.TryAs<NET_SIS_join_guild_request>();
    if (!invitation) return;
    NetManager::Send(NET_SIC_join_guild_request_reply{.dw_receive_player_id = invitation->dw_send_player_id,
                                                      .dw_guild_id = invitation->dw_guild_id,
                                                      .isReceive = isOK != 0});
}

void GuildMgr::OnReplyJoinGuild(const NET_SIS_join_guild_request_reply& msg) {
    if (Succeeded(msg.dw_error_code)) TipKey(msg.isReceive ? "E_Guild_1023" : "E_Guild_1024");
}

// Applicants

void GuildMgr::SendQueryGuildRecruit() {
    if (lastRecruitTime.Passes(recruitMap.empty())) NetManager::Send(NET_SIC_query_guild_recruit{});
}

void GuildMgr::SendAgreeJoin(int32_t id) {
    NetManager::Send(NET_SIC_agree_join{id});
}

void GuildMgr::SendNoAgreeJoin(int32_t id) {
    NetManager::Send(NET_SIC_noagree_join{id});
}

void GuildMgr::OnQueryGuildRecruit(const NET_SIS_query_guild_recruit& msg) {
    if (msg.bInit) recruitMap.clear();
    // Keyed by role, so a repeated applicant replaces the earlier entry instead of appearing
    // twice.
    for (const auto& recruit : msg.p_data) recruitMap[recruit.dw_role_id] = recruit;
    UpdateGuildViewData();
}

// Does not remove the applicant from recruitMap; OnInitAllMember does so when the role turns up
// among the members.
void GuildMgr::OnAgreeJoin(const NET_SIS_agree_join& msg) {
    routes::RefusedAboveZero("E_Guild", msg.dwErrorCode);
}

void GuildMgr::OnNoAgreeJoin(const NET_SIS_noagree_join& msg) {
    // The refused player gets a tip, and for any other receiver the applicant leaves the list. The
    // cast to void discards the result of erase, since both branches must have the same type.
    if (Succeeded(msg.dwErrorCode))
        IsPlayerRole(msg.dwRoleID) ? TipKey("E_Guild_1015") : void(recruitMap.erase(msg.dwRoleID));
    UpdateGuildViewData();
}

// Members

int32_t GuildMgr::GetMemberOnlineNum() const {
    // A last logout time of 0 means that the member is online now.
    return int32_t(
        std::ranges::count_if(memberMap, [](const auto& entry) { return entry.second.dwTimeLastLogout == 0; }));
}

void GuildMgr::SendGetAllMember() {
    if (lastGetAllMemberTime.Passes(memberMap.empty())) NetManager::Send(NET_SIC_guild_get_all_member{});
}

void GuildMgr::OnInitAllMember(const NET_SIS_guild_get_all_member& msg) {
    // 0 and 1 begin a new list, and higher values add to the one already held.
    if (msg.b_Init <= 1) memberMap.clear();
    for (const tagGuildMemInfo& member : msg.byData) {
        memberMap[member.dw_role_id] = member;
        // Someone who is now a member can no longer be waiting as an applicant.
        recruitMap.erase(member.dw_role_id);
    }
    UpdateGuildViewData();
}

void GuildMgr::OnGuildJoinBroad(const NET_SIS_guild_join_broad& msg) {
    // The player's own entry is not announced to the player, and a line without a name is not
    // posted.
    if (IsPlayerRole(msg.dw_role_id) || msg.szRoleName.empty()) return;
    PostLine(AsWritten(CodingHelper::DecodeUnicode(msg.szRoleName)) + StringConfig::GetValue("E_Guild_1014"));
}

void GuildMgr::SendGuildAppoint(int32_t id, int32_t pos) {
    NetManager::Send(NET_SIC_guild_appoint{.dw_role_id = id, .ePos = pos});
}

void GuildMgr::SendGuildTrunover(int32_t id) {
    NetManager::Send(NET_SIC_guild_trunover{.dw_role_id = id});
}

// The player's position is held twice, in memberMap and in localMember, and both must change
// together. Either may be absent: the list may not hold the role, and localMember may be null.
void GuildMgr::SetPosition(int32_t roleId, int32_t position) {
    if (tagGuildMemInfo* member = memberMap.Find(roleId)) member->n8GuildPos = uint8_t(position);
    if (localMember && IsPlayerRole(roleId)) localMember->eGuildPos = position;
}

void GuildMgr::OnGuildAppoint(const NET_SIS_guild_appoint_broad& msg) {
    // This tip is for the role that made the appointment; the line posted below goes out whoever
    // it was.
    if (IsPlayerRole(msg.dwSrcRoleID)) TipKey("E_Guild_1020");
    SetPosition(msg.dwDstRoleID, msg.ePos);
    UpdateGuildViewData();
    PostLine(AppointmentLine(msg.ePos == Constants::EGMP_BangZhong ? "E_Guild_1030" : "E_Guild_1029",
                             AsWritten(msg.szName.Text()), AsWritten(GetRealPosString(msg.ePos))));
}

void GuildMgr::OnGuildTrunover(const NET_SIS_guild_trunover_broad& msg) {
    if (IsPlayerRole(msg.dwSrcRoleID)) TipKey("E_Guild_1020");
    // A change of leader touches three records: the leader id, the old leader's position and the
    // new leader's position. All are set before the views refresh, so no view shows two leaders.
    localGuildDesc.leader_id = msg.dwDstRoleID;
    SetPosition(msg.dwSrcRoleID, Constants::EGMP_BangZhong);
    SetPosition(msg.dwDstRoleID, Constants::EGMP_BangZhu);
    UpdateGuildViewData();
    PostLine(AppointmentLine("E_Guild_1029", AsWritten(msg.szName.Text()), GetPosString(Constants::EGMP_BangZhu)));
}

// Leaving

void GuildMgr::SendGuildKick(int32_t id) {
    NetManager::Send(NET_SIC_guild_kick{id});
}

void GuildMgr::SendLeaveGuild() {
    NetManager::Send(NET_SIC_guild_leave{});
}

void GuildMgr::SendDismissGuild() {
    NetManager::Send(NET_SIC_guild_dismiss{});
}

void GuildMgr::OnMemberGone(int32_t roleId) {
    memberMap.erase(roleId);
    UpdateGuildViewData();
}

// The shared end of a kick, a departure and a dismissal. The role's guild and this manager's data
// are cleared before GuildLost is raised, so its handlers already find the player without a guild.
void GuildMgr::LoseGuild(std::string_view tipKey) {
    Cache<RoleRegion>().SetPlayerGuild(0, 0);
    ForgetGuild();
    Raise(GuildLost{});
    TipKey(tipKey);
}

void GuildMgr::OnGuildKick(const NET_SIS_guild_kick_broad& msg) {
    // The message names the role that was removed: if it is the player, the whole guild is lost,
    // otherwise just one member entry.
    IsPlayerRole(msg.dwDstRoleID) ? LoseGuild("E_Guild_1011") : OnMemberGone(msg.dwDstRoleID);
}

void GuildMgr::OnLeaveGuild(const NET_SIS_guild_leave_broad& msg) {
    IsPlayerRole(msg.dwSrcRoleID) ? LoseGuild("E_Guild_1009") : OnMemberGone(msg.dwSrcRoleID);
}

// Needs no check of a role, because a dismissal removes every member, the player included.
void GuildMgr::OnDismissGuild() {
    LoseGuild("E_Guild_1008");
}

}  // namespace tyrsk
