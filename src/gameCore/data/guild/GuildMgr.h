#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/data/guild/GuildDesc.h"
#include "gameProtocal/tyrsk/guild/Builds.h"
#include "gameProtocal/tyrsk/guild/Diplomacy.h"
#include "gameProtocal/tyrsk/guild/Gifts.h"
#include "gameProtocal/tyrsk/guild/GuildInfo.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"
#include "gameProtocal/tyrsk/guild/Library.h"
#include "gameProtocal/tyrsk/guild/Members.h"
#include "gameProtocal/tyrsk/guild/Recruitment.h"
#include "gameProtocal/tyrsk/guild/Warehouse.h"

namespace tyrsk {

/// The books of the guild's library have arrived, or the player has learned a skill from one.
struct GuildLibraryChanged {};

/// The initial state of the player's guild has arrived. The client requests it after each load of a map.
struct GuildDescribed {};

/// Opens the guild window: the player has joined a guild, or an error code of the server requires it.
struct GuildWindowWanted {};

/// Another player invites this one to a guild.
struct GuildInvitationReceived {
    const guild::NET_SIS_join_guild_request& invitation;
};

/// The player has no guild any more.
struct GuildLost {};

/// The client's copy of the player's guild and of the list of guilds. A `Send` function changes nothing here: the
/// server's reply does.
class GuildMgr : public Singleton<GuildMgr> {
public:
    class Listener {
    public:
        virtual void UpdateGuildData() {}
        virtual void UpdateGuildList() {}
        /// The guild at this index of the list has changed. The index is -1 when the list does not have the guild.
        virtual void UpdateGuildRow(int /*index*/) {}

    protected:
        ~Listener() = default;
    };

    using GuildList = std::vector<std::shared_ptr<GuildInfo>>;

    /// The kinds of guild building, as MonsterTmpl ids.
    static constexpr int32_t CJGMonsterID = 2690001, WareMonsterID = 2690002, CampMonsterID = 2690003;
    static constexpr uint8_t kDonate = 0, kExchange = 1;

    void AddListener(Listener* listener) { listeners.Add(listener); }
    void ClearData();

    // Queries

    int32_t GetGuildId() const { return localGuildDesc.id; }
    const sGuildDesc& GetLocalGuild() const { return localGuildDesc; }
    /// Null until the guild's initial state has arrived.
    const guild::tagGuildMember* GetLocalMember() const { return localMember ? &*localMember : nullptr; }
    bool IsPlayerLeader() const;
    const GuildList& GetGuildList() const { return guildList; }
    const auto& GetMemberMap() const { return memberMap; }
    const auto& GetRecruitMap() const { return recruitMap; }
    const auto& GetWareLogList() const { return wareLogList; }
    /// The key is a short skill id.
    const auto& LibraryBooks() const { return libraryBooks; }
    const auto& GuildBuilds() const { return guildBuilds; }

    std::shared_ptr<GuildInfo> FindGuild(int index) const;
    std::shared_ptr<GuildInfo> FindGuildById(int32_t id) const { return FindGuild(IndexOfGuild(id)); }
    const guild::tagGuildMemInfo* FindMemInfo(int32_t id) const { return memberMap.Find(id); }
    const guild::tagGuildGiftInfo* FindGiftInfo(int16_t id) const { return giftMap.Find(id); }
    int32_t GetMemberOnlineNum() const;
    bool HaveBook(int32_t id) const { return libraryBooks.contains(id); }
    /// -1 when the library does not have the book.
    int32_t GetBookContribution(int32_t id) const;

    // Names. An unknown code gives "".

    static std::string GetPosString(int32_t index) { return GetDefaultPosString(0, index); }
    static std::string GetDefaultPosString(int32_t guildType, int32_t index);
    /// Returns the position's name in the player's guild. A guild can replace some of the usual names by its own.
    std::string GetRealPosString(int32_t index) const;
    static std::string GetDiplomacyString(int32_t index);

    // The guild's description (GuildMgr.cpp)

    /// Requests the initial state of the player's guild, if there is one. Called after every load of a map, and when
    /// the guild window opens without a description.
    void SendInitLocalGuild();
    static void SendGetLocalGuild();
    void OnInitLocalGuild(const guild::NET_SIS_get_role_init_state_guild& msg);
    void OnUpdateLocalGuild(const guild::NET_SIS_synchronize_guild_info& msg);

    static void SendChangeTenet(std::string_view str);
    static void SendLevelUp();
    /// Does nothing when `lv` does not fit into the message.
    void SendModifyApplyLevel(int32_t lv) const;
    static void SendModifyAutoAgree(int32_t bAgree);
    void OnChangeTenet(const guild::NET_SIS_guild_tenet_change_broad& msg);
    void OnChangeSymbol(const guild::NET_SIS_guild_symbol_broad& msg);
    void OnLevelUp(const guild::NET_SIS_guild_upgrade& msg);
    void OnGuildContribution(const guild::NET_SIS_guild_contribution& msg);
    void OnModifyApplyLevel(const guild::NET_SIS_Modify_ApplyLevel& msg);
    void OnModifyAutoAgree(const guild::NET_SIS_Modify_AutoAgree& msg);
    void OnModifyAutoAgreeBroad(const guild::NET_SIS_Modify_AutoAgree_broad& msg);
    void ChangeJobCondition(const guild::NET_S2C_Change_Position_Info& msg);
    void ChangeKickInfo(const guild::NET_S2C_Change_Guild_Kick& msg);
    static void OnGuildFailedDisposal(const guild::NET_SIS_guild_failed_disposal& msg);

    // Joining, positions and leaving (GuildMgrMembers.cpp)

    void SendGetAllGuild();
    static void SendJoinGuildRecruit(int32_t id);
    static void SendLeaveGuildRecruit(int32_t id);
    static void SendJoinAllGuildRecruit();
    void OnInitAllGuild(const guild::NET_SIS_get_all_guild_info& msg);
    void OnJoinGuildRecruit(const guild::NET_SIS_join_guild_recruit& msg);
    void OnLeaveGuildRecruit(const guild::NET_SIS_leave_guild_recruit& msg);
    static void OnJoinAllGuildRecruit(const guild::NET_SIS_join_all_guild_recruit& msg);
    void OnJoinGuildRecruitList(const guild::NET_SIS_join_guild_recruit_list& msg);

    static void SendInviteJoinGuild(int32_t roleId);
    static void InviteJoinGuildCallback(uint8_t isOK, const Any& obj);
    static void OnInviteJoinGuild(const guild::NET_SIS_join_guild_request& msg);
    static void OnReplyJoinGuild(const guild::NET_SIS_join_guild_request_reply& msg);

    void SendQueryGuildRecruit();
    static void SendAgreeJoin(int32_t id);
    static void SendNoAgreeJoin(int32_t id);
    void OnQueryGuildRecruit(const guild::NET_SIS_query_guild_recruit& msg);
    static void OnAgreeJoin(const guild::NET_SIS_agree_join& msg);
    void OnNoAgreeJoin(const guild::NET_SIS_noagree_join& msg);

    void SendGetAllMember();
    static void SendGuildAppoint(int32_t id, int32_t pos);
    static void SendGuildTrunover(int32_t id);
    static void SendGuildKick(int32_t id);
    static void SendLeaveGuild();
    static void SendDismissGuild();
    void OnInitAllMember(const guild::NET_SIS_guild_get_all_member& msg);
    static void OnGuildJoinBroad(const guild::NET_SIS_guild_join_broad& msg);
    void OnGuildAppoint(const guild::NET_SIS_guild_appoint_broad& msg);
    void OnGuildTrunover(const guild::NET_SIS_guild_trunover_broad& msg);
    void OnGuildKick(const guild::NET_SIS_guild_kick_broad& msg);
    void OnLeaveGuild(const guild::NET_SIS_guild_leave_broad& msg);
    void OnDismissGuild();

    // Wars and leagues (GuildMgrDiplomacy.cpp)

    void SendGainAllGuildDiplomacy();
    void SendGainAllGuildDiplomacyInfo();
    static void SendDeclareWar(int32_t id);
    /// With `bLeague` false, withdraws the offer or ends the league.
    static void SendInviteLeague(int32_t id, bool bLeague);
    static void SendReplyLeague(int32_t id, bool bAgree);
    static void SendRelieveLeague(int32_t id);
    /// No route calls the next two functions.
    void OnGainAllGuildDiplomacy(const guild::NET_SIS_gain_all_guild_diplomacy& msg);
    void OnGainAllGuildDiplomacyInfo(const guild::NET_SIS_gain_all_diplomacy_info& msg);
    void OnDeclareWar(const guild::NET_SIS_guild_declare_war& msg);
    void OnDeclareWarSync(const guild::NET_SIS_send_guild_declare_war_sync& msg);
    void OnInviteLeagu(const guild::NET_SIS_invite_league& msg);
    void OnReplyLeagu(const guild::NET_SIS_invite_league_result& msg);
    void OnRelieveLeagu(const guild::NET_SIS_relieve_league& msg);

    // Warehouse, library, buildings and gifts (GuildMgrStores.cpp). ItemRegion stores the warehouse's items in the
    // container EICT_GuildWare.

    void SendGetGuildWareItems();
    /// `type` is kDonate or kExchange.
    static void SendGuildWareItemOp(int64_t n64Serial, uint8_t type, int16_t num);
    static void SendGetGuildWareLog();
    static void SendGuildWareDelItems(int64_t id);
    /// The next two functions send nothing when the value is unchanged.
    void SendGuildWareLimitBuyLv(uint8_t lv) const;
    void SendGuildWareAutoDel(bool bAutoDel) const;
    void HandlerGetGuildWareItems(const guild::NET_S2C_GuildWare_GetItems_Ret& msg);
    void OnGuildWareItemOpRet(const guild::NET_S2C_GuildWare_ItemOp_Ret& msg);
    void OnGetGuildWareLog(const guild::NET_S2C_GuildWare_SellList_Ret& msg);
    void OnGuildWareLimitBuyLv(const guild::NET_S2C_GuildWare_LimitBuyLv_Ret& msg);
    void OnGuildWareDelItems(const guild::NET_S2C_GuildWare_DelItems_Ret& msg);
    void OnGuildWareAutoDel(const guild::NET_S2C_GuildWare_AutoDel_Ret& msg);

    void SendGetLibrary();
    /// `skillID` is a short id here, but a full id in LearnGuildSkill.
    static void SendChangeBookContribution(int32_t skillID, int32_t num);
    static void SendCommitBook(int64_t n64ItemId);
    static void LearnGuildSkill(int32_t skillID);
    void UpdateGuildLibrary(const guild::NET_S2C_UpdateGuildSkillStore& msg);
    void UpdateBookContribution(const guild::NET_S2C_GuildChangeSkillContribution& msg);
    void CommitBookHandler(const guild::NET_S2C_GuildActivateSkillStore& msg);
    static void LearnGuildSkillHandler(const guild::NET_S2C_LearnGuildSkillStore& msg);

    void SendGetBuid();
    /// Creates the building on the player's map. The coordinates of `place` are truncated to whole numbers.
    static void CreateGuildBuild(int32_t typeID, const Vec3& place);
    static void RemoveGuildBuild(int32_t buildID);
    void InitGuildBuild(const guild::NET_S2C_InitGuildZhenFa& msg);
    void UpdateGuildBuild(const guild::NET_S2C_UpdateGuildZhenFa& msg);
    void RemoveGuildBuildHandler(int32_t buildID);

    static void SendGuildLevelUpGift(int16_t id);
    void OnGuildLevelUpGiftRet(const guild::NET_S2C_level_up_gift_res& msg);
    void OnGuildUpdateGift(const guild::NET_S2C_upate_guild_gift& msg);

private:
    /// Allows a request only when `seconds` have passed since the last one, or when the client has no data yet.
    struct Throttle {
        double seconds;
        double next = 0;  ///< no request before this time (Time::RealPrecise)
        bool Passes(bool nothingKnown);
        void Reset() { next = 0; }
    };

    /// Returns whether `code` is 0. Shows the error tip for a positive code, and no tip for a negative one.
    static bool Succeeded(int32_t code, std::string_view area = "E_Guild");
    static void PostLine(std::string text);
    /// The join conditions of a tagGuildBase or a tagGuildWarInfo.
    static GuildJoinConditions ConditionsOf(const auto& record) {
        return {record.nApplyRoot,     record.nApplyRootType, record.nApplyWuXin,  record.nApplyAttType,
                record.nApplyAttValue, record.byApplySex,     record.nApplyPkValue};
    }

    void UpdateGuildViewData() { listeners.Notify(&Listener::UpdateGuildData); }
    void UpdateGuildListViewData(int32_t id) { listeners.Notify(&Listener::UpdateGuildRow, IndexOfGuild(id)); }
    int IndexOfGuild(int32_t id) const;
    /// Clears everything except the list of guilds.
    void ForgetGuild();
    void SetLevel(int32_t level);
    void UpdateLocalGuild(const guild::tagGuildBase& base);
    void AddWarGuild(int32_t id, int32_t time);
    void UpdateLeagueGuildId() const;
    void SetApplied(int32_t guildId, bool applied);
    void SetPosition(int32_t roleId, int32_t position);
    void OnMemberGone(int32_t roleId);
    void LoseGuild(std::string_view tipKey);
    /// If one of the two guilds is the player's, returns the other one, else 0.
    int32_t OtherOf(int32_t first, int32_t second) const;
    void SetDiplomacy(int32_t guildId, uint8_t state);
    /// Empties the guild's warehouse. Does not notify the listeners.
    static void EmptyWare();
    void PutBook(int32_t skillId, int32_t contribution);
    void PutBuild(const dulm::ZhenFaSync& build);

    ListenerList<Listener> listeners;
    sGuildDesc localGuildDesc;
    std::optional<guild::tagGuildMember> localMember;
    GuildList guildList;
    OrderedMap<int32_t, guild::tagGuildMemInfo> memberMap;
    OrderedMap<int32_t, guild::tag_guild_recruit_info> recruitMap;
    std::vector<guild::sGuildDiplomacyInfo> diplomacyInfoList;
    std::vector<guild::SGuildWareSellInfo> wareLogList;
    OrderedMap<int32_t, GuildBook> libraryBooks;
    OrderedMap<int32_t, GuildBuild> guildBuilds;
    OrderedMap<int16_t, guild::tagGuildGiftInfo> giftMap;
    Throttle lastGetAllGuildTime{60}, lastGetAllMemberTime{60}, lastRecruitTime{60}, lastGetAllDiplomacyTime{60},
        lastGetAllDiplomacyInfoTime{60};
    Throttle getGuildWareTime{60}, getGuildLibraryTime{20}, getBuildTime{20};
};

}  // namespace tyrsk
