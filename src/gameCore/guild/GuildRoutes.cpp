#include "Zevrin.CoreModule/Events.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"

#define TO_MANAGER(Message, Handler)       \
    ROUTE(guild::Message) {                \
        GuildMgr::Instance().Handler(msg); \
    }

namespace tyrsk::routes {

TO_MANAGER(NET_SIS_get_role_init_state_guild, OnInitLocalGuild)
TO_MANAGER(NET_SIS_get_all_guild_info, OnInitAllGuild)
TO_MANAGER(NET_SIS_join_guild_recruit, OnJoinGuildRecruit)
TO_MANAGER(NET_SIS_leave_guild_recruit, OnLeaveGuildRecruit)
TO_MANAGER(NET_SIS_join_all_guild_recruit, OnJoinAllGuildRecruit)
TO_MANAGER(NET_SIS_join_guild_recruit_list, OnJoinGuildRecruitList)
TO_MANAGER(NET_SIS_guild_failed_disposal, OnGuildFailedDisposal)
TO_MANAGER(NET_SIS_guild_get_all_member, OnInitAllMember)
TO_MANAGER(NET_SIS_guild_leave_broad, OnLeaveGuild)
TO_MANAGER(NET_SIS_guild_tenet_change_broad, OnChangeTenet)
TO_MANAGER(NET_SIS_guild_symbol_broad, OnChangeSymbol)
TO_MANAGER(NET_SIS_synchronize_guild_info, OnUpdateLocalGuild)
TO_MANAGER(NET_SIS_guild_upgrade, OnLevelUp)
TO_MANAGER(NET_SIS_guild_trunover_broad, OnGuildTrunover)
TO_MANAGER(NET_SIS_guild_appoint_broad, OnGuildAppoint)
TO_MANAGER(NET_SIS_guild_kick_broad, OnGuildKick)
TO_MANAGER(NET_SIS_guild_join_broad, OnGuildJoinBroad)
TO_MANAGER(NET_SIS_query_guild_recruit, OnQueryGuildRecruit)
TO_MANAGER(NET_S2C_InitGuildZhenFa, InitGuildBuild)
TO_MANAGER(NET_S2C_UpdateGuildZhenFa, UpdateGuildBuild)
TO_MANAGER(NET_S2C_Change_Position_Info, ChangeJobCondition)
TO_MANAGER(NET_S2C_Change_Guild_Kick, ChangeKickInfo)
TO_MANAGER(NET_S2C_GuildActivateSkillStore, CommitBookHandler)
TO_MANAGER(NET_S2C_UpdateGuildSkillStore, UpdateGuildLibrary)
TO_MANAGER(NET_S2C_GuildChangeSkillContribution, UpdateBookContribution)
TO_MANAGER(NET_S2C_LearnGuildSkillStore, LearnGuildSkillHandler)
TO_MANAGER(NET_SIS_Modify_ApplyLevel, OnModifyApplyLevel)
TO_MANAGER(NET_SIS_Modify_AutoAgree, OnModifyAutoAgree)
TO_MANAGER(NET_SIS_Modify_AutoAgree_broad, OnModifyAutoAgreeBroad)
TO_MANAGER(NET_SIS_agree_join, OnAgreeJoin)
TO_MANAGER(NET_SIS_noagree_join, OnNoAgreeJoin)
TO_MANAGER(NET_SIS_guild_declare_war, OnDeclareWar)
TO_MANAGER(NET_SIS_send_guild_declare_war_sync, OnDeclareWarSync)
TO_MANAGER(NET_SIS_invite_league, OnInviteLeagu)
TO_MANAGER(NET_SIS_relieve_league, OnRelieveLeagu)
TO_MANAGER(NET_SIS_invite_league_result, OnReplyLeagu)
TO_MANAGER(NET_SIS_join_guild_request, OnInviteJoinGuild)
TO_MANAGER(NET_SIS_join_guild_request_reply, OnReplyJoinGuild)
TO_MANAGER(NET_S2C_GuildWare_ItemOp_Ret, OnGuildWareItemOpRet)
TO_MANAGER(NET_SIS_guild_contribution, OnGuildContribution)
TO_MANAGER(NET_S2C_GuildWare_SellList_Ret, OnGetGuildWareLog)
TO_MANAGER(NET_S2C_GuildWare_LimitBuyLv_Ret, OnGuildWareLimitBuyLv)
TO_MANAGER(NET_S2C_GuildWare_DelItems_Ret, OnGuildWareDelItems)
TO_MANAGER(NET_S2C_GuildWare_AutoDel_Ret, OnGuildWareAutoDel)
TO_MANAGER(NET_S2C_upate_guild_gift, OnGuildUpdateGift)
TO_MANAGER(NET_S2C_level_up_gift_res, OnGuildLevelUpGiftRet)
TO_MANAGER(NET_S2C_GuildWare_GetItems_Ret, HandlerGetGuildWareItems)

ON(GuildInvitationReceived) {
    const auto answer = [invitation = event.invitation](uint8_t isOK, const Any&) {
        GuildMgr::InviteJoinGuildCallback(isOK, invitation);
    };
    MessageBox::ShowOffer(StringConfig::GetValue("E_Guild_1022"), answer);
}

ROUTE(guild::NET_SIS_guild_dismiss) {
    GuildMgr::Instance().OnDismissGuild();
}

ROUTE(guild::NET_S2C_CreateGuildZhenFa) {
    if (!Refused("E_Guild", msg.nError)) Tip::Show("建造成功");
}

ROUTE(guild::NET_S2C_RemoveGuildZhenFa) {
    if (Refused("E_Guild", msg.nError)) return;
    GuildMgr::Instance().RemoveGuildBuildHandler(msg.nId);
    Tip::Show("拆除成功");
}

}  // namespace tyrsk::routes
