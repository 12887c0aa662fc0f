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

/// The library's books have arrived, or the player has learned from one.
struct GuildLibraryChanged {};

/// The server has described the player's guild, as after each load of a map.
struct GuildDescribed {};

/// The player has joined a guild, or is to look at it for another reason.
struct GuildWindowWanted {};

/// The player has no guild any more.
struct GuildLost {};

/// The client's copy of the player's guild and of the list of guilds. A `Send` changes nothing here: the answer does.
class GuildMgr : public Singleton<GuildMgr> {
public:
    class Listener {
    public:
        virtual void UpdateGuildData() {}
        virtual void UpdateGuildList() {}
        /// The guild at that index of the list has changed; -1 for one that is not listed.
        virtual void UpdateGuildRow(int /*index*/) {}

    protected:
        ~Listener() = default;
    };

    using GuildList = std::vector<std::shared_ptr<GuildInfo>>;

    /// The kinds of build, as MonsterTmpl ids.
    static constexpr int32_t CJGMonsterID = 2690001, WareMonsterID = 2690002, CampMonsterID = 2690003;
    static constexpr uint8_t kDonate = 0, kExchange = 1;

    void AddListener(Listener* listener) { listeners.Add(listener); }
    void ClearData();

    // What is known

    int32_t GetGuildId() const { return localGuildDesc.id; }
    const sGuildDesc& GetLocalGuild() const { return localGuildDesc; }
    /// Null until the guild's initial state has arrived.
    const guild::tagGuildMember* GetLocalMember() const { return localMember ? &*localMember : nullptr; }
    bool IsPlayerLeader() const;
    const GuildList& GetGuildList() const { return guildList; }
    const auto& GetMemberMap() const { return memberMap; }
    const auto& GetRecruitMap() const { return recruitMap; }
    const auto& GetWareLogList() const { return wareLogList; }
    /// By short skill id.
    const auto& LibraryBooks() const { return libraryBooks; }
    const auto& GuildBuilds() const { return guildBuilds; }

    std::shared_ptr<GuildInfo> FindGuild(int index) const;
    std::shared_ptr<GuildInfo> FindGuildById(int32_t id) const { return FindGuild(IndexOfGuild(id)); }
    const guild::tagGuildMemInfo* FindMemInfo(int32_t id) const { return memberMap.Find(id); }
    const guild::tagGuildGiftInfo* FindGiftInfo(int16_t id) const { return giftMap.Find(id); }
    int32_t GetMemberOnlineNum() const;
    bool HaveBook(int32_t id) const { return libraryBooks.contains(id); }
    /// -1 for a book that the library lacks.
    int32_t GetBookContribution(int32_t id) const;

    // Names; each is empty for a code that has none

    static std::string GetPosString(int32_t index) { return GetDefaultPosString(0, index); }
    static std::string GetDefaultPosString(int32_t guildType, int32_t index);
    /// As the player's guild calls the position.
    std::string GetRealPosString(int32_t index) const;
    static std::string GetDiplomacyString(int32_t index);

    // The guild's description (GuildMgr.cpp)

    /// After every load of a map, and for a window that lacks the description.
    void SendInitLocalGuild();
    static void SendGetLocalGuild();
    void OnInitLocalGuild(const guild::NET_SIS_get_role_init_state_guild& msg);
    void OnUpdateLocalGuild(const guild::NET_SIS_synchronize_guild_info& msg);

    static void SendChangeTenet(std::string_view str);
    static void SendLevelUp();
    /// Sends nothing for a level that the message cannot hold.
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
    /// With false it withdraws the offer, or ends the league.
    static void SendInviteLeague(int32_t id, bool bLeague);
    static void SendReplyLeague(int32_t id, bool bAgree);
    static void SendRelieveLeague(int32_t id);
    /// No route leads to these two.
    void OnGainAllGuildDiplomacy(const guild::NET_SIS_gain_all_guild_diplomacy& msg);
    void OnGainAllGuildDiplomacyInfo(const guild::NET_SIS_gain_all_diplomacy_info& msg);
    void OnDeclareWar(const guild::NET_SIS_guild_declare_war& msg);
    void OnDeclareWarSync(const guild::NET_SIS_send_guild_declare_war_sync& msg);
    void OnInviteLeagu(const guild::NET_SIS_invite_league& msg);
    void OnReplyLeagu(const guild::NET_SIS_invite_league_result& msg);
    void OnRelieveLeagu(const guild::NET_SIS_relieve_league& msg);

    // Warehouse, library, builds and gifts (GuildMgrStores.cpp). The warehouse's items are DataCache's EICT_GuildWare.

    void SendGetGuildWareItems();
    /// `type` is kDonate or kExchange.
    static void SendGuildWareItemOp(int64_t n64Serial, uint8_t type, int16_t num);
    static void SendGetGuildWareLog();
    static void SendGuildWareDelItems(int64_t id);
    /// These two send only a change.
    void SendGuildWareLimitBuyLv(uint8_t lv) const;
    void SendGuildWareAutoDel(bool bAutoDel) const;
    void HandlerGetGuildWareItems(const guild::NET_S2C_GuildWare_GetItems_Ret& msg);
    void OnGuildWareItemOpRet(const guild::NET_S2C_GuildWare_ItemOp_Ret& msg);
    void OnGetGuildWareLog(const guild::NET_S2C_GuildWare_SellList_Ret& msg);
    void OnGuildWareLimitBuyLv(const guild::NET_S2C_GuildWare_LimitBuyLv_Ret& msg);
    void OnGuildWareDelItems(const guild::NET_S2C_GuildWare_DelItems_Ret& msg);
    void OnGuildWareAutoDel(const guild::NET_S2C_GuildWare_AutoDel_Ret& msg);

    void SendGetLibrary();
    /// Takes a short id, whereas LearnGuildSkill takes a full one.
    static void SendChangeBookContribution(int32_t skillID, int32_t num);
    static void SendCommitBook(int64_t n64ItemId);
    static void LearnGuildSkill(int32_t skillID);
    void UpdateGuildLibrary(const guild::NET_S2C_UpdateGuildSkillStore& msg);
    void UpdateBookContribution(const guild::NET_S2C_GuildChangeSkillContribution& msg);
    void CommitBookHandler(const guild::NET_S2C_GuildActivateSkillStore& msg);
    static void LearnGuildSkillHandler(const guild::NET_S2C_LearnGuildSkillStore& msg);

    void SendGetBuid();
    /// On the player's map, at that place cut to whole numbers.
    static void CreateGuildBuild(int32_t typeID, const Vec3& place);
    static void RemoveGuildBuild(int32_t buildID);
    void InitGuildBuild(const guild::NET_S2C_InitGuildZhenFa& msg);
    void UpdateGuildBuild(const guild::NET_S2C_UpdateGuildZhenFa& msg);
    void RemoveGuildBuildHandler(int32_t buildID);

    static void SendGuildLevelUpGift(int16_t id);
    void OnGuildLevelUpGiftRet(const guild::NET_S2C_level_up_gift_res& msg);
    void OnGuildUpdateGift(const guild::NET_S2C_upate_guild_gift& msg);

private:
    /// Holds a request back for a while after the last one, unless nothing of its kind is known.
    struct Throttle {
        double seconds;
        double next = 0;  ///< in real time
        bool Passes(bool nothingKnown);
        void Reset() { next = 0; }
    };

    /// True for 0. A code above it shows its tip; a negative one is passed over.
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
    /// All but the list of guilds.
    void ForgetGuild();
    void SetLevel(int32_t level);
    void UpdateLocalGuild(const guild::tagGuildBase& base);
    void AddWarGuild(int32_t id, int32_t time);
    void UpdateLeagueGuildId() const;
    void SetApplied(int32_t guildId, bool applied);
    void SetPosition(int32_t roleId, int32_t position);
    void OnMemberGone(int32_t roleId);
    void LoseGuild(std::string_view tipKey);
    /// Of a notice that names two guilds, the one that is not the player's; 0 when it does not concern the player's.
    int32_t OtherOf(int32_t first, int32_t second) const;
    void SetDiplomacy(int32_t guildId, uint8_t state);
    /// Tells nobody.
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
