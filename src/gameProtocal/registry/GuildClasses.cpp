/*
 * Makes the guild messages and records of tyrsk::guild encodable and findable by type code.
 * Nothing here is called by name: each REGISTER_CLASS line defines a constant whose constructor
 * runs during static initialization, and __ClassList then carries that entry into the
 * TypeCodeTable. kClassListEntry is a template, so including its header creates no entry; a type
 * gets one through its line. A type may be listed once in the whole program, and the order of the
 * lines has no effect on the result.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/guild/Builds.h"
#include "gameProtocal/tyrsk/guild/Diplomacy.h"
#include "gameProtocal/tyrsk/guild/Gifts.h"
#include "gameProtocal/tyrsk/guild/GuildInfo.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"
#include "gameProtocal/tyrsk/guild/Library.h"
#include "gameProtocal/tyrsk/guild/Members.h"
#include "gameProtocal/tyrsk/guild/Recruitment.h"
#include "gameProtocal/tyrsk/guild/Siege.h"
#include "gameProtocal/tyrsk/guild/Warehouse.h"

// For this line the macro expands to REFLECT(tyrsk::guild::tagGuildBase) and an explicit
// instantiation of kClassListEntry<tyrsk::guild::tagGuildBase>. That constant is built from the
// address of TypeOf<tagGuildBase> and the value of TypeCodeOf<tagGuildBase>, so it holds a
// function that returns the type's description, not the description itself.
REGISTER_CLASS(tyrsk::guild::tagGuildBase);
REGISTER_CLASS(tyrsk::guild::tagGuildMember);
REGISTER_CLASS(tyrsk::guild::tagGuildMemInfo);
REGISTER_CLASS(tyrsk::guild::tagGuildWarInfo);
REGISTER_CLASS(tyrsk::guild::tag_guild_recruit_info);

// Names are fully qualified because the macro is used at global scope, outside tyrsk::guild.
// Inside an unrelated namespace the explicit instantiation of a tyrsk template would be rejected
// by the compiler.
REGISTER_CLASS(tyrsk::guild::NET_SIC_get_all_guild_info);
REGISTER_CLASS(tyrsk::guild::NET_SIS_get_all_guild_info);
REGISTER_CLASS(tyrsk::guild::NET_SIC_get_guild_tenet);
REGISTER_CLASS(tyrsk::guild::NET_SIS_get_guild_tenet);
REGISTER_CLASS(tyrsk::guild::NET_SIS_get_role_init_state_guild);
REGISTER_CLASS(tyrsk::guild::NET_SIC_synchronize_guild_info);
REGISTER_CLASS(tyrsk::guild::NET_SIS_synchronize_guild_info);
// A NET_SIC_ type need not have a NET_SIS_ type of the same name: this one is followed directly by
// the change_name pair. Do not use matching names as a test that the group is complete.
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_create);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_change_name);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_change_name);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_symbol);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_symbol_broad);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_tenet_change);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_tenet_change_broad);
// The argument must match the declaration in the header letter for letter. An unknown name stops
// the build here, whereas a forgotten line gives no error in this list and simply leaves the type
// without an entry.
REGISTER_CLASS(tyrsk::guild::NET_SIC_upgrede_level);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_upgrade);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_contribution);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_dismiss);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_dismiss);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_failed_disposal);
REGISTER_CLASS(tyrsk::guild::NET_C2S_Change_Position_Info);
REGISTER_CLASS(tyrsk::guild::NET_S2C_Change_Position_Info);
// This type and NET_SIC_guild_kick further down are unrelated to the compiler. Each has its own
// entry, so removing one line leaves the other type registered.
REGISTER_CLASS(tyrsk::guild::NET_C2S_Change_Guild_Kick);
REGISTER_CLASS(tyrsk::guild::NET_S2C_Change_Guild_Kick);

REGISTER_CLASS(tyrsk::guild::NET_SIC_join_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIS_join_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIC_leave_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIS_leave_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIC_join_all_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIS_join_all_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIS_join_guild_recruit_list);
REGISTER_CLASS(tyrsk::guild::NET_SIC_query_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIS_query_guild_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_new_recruit);
REGISTER_CLASS(tyrsk::guild::NET_SIC_agree_join);
REGISTER_CLASS(tyrsk::guild::NET_SIS_agree_join);
REGISTER_CLASS(tyrsk::guild::NET_SIC_noagree_join);
REGISTER_CLASS(tyrsk::guild::NET_SIS_noagree_join);
REGISTER_CLASS(tyrsk::guild::NET_SIC_join_guild_request);
REGISTER_CLASS(tyrsk::guild::NET_SIS_join_guild_request);
REGISTER_CLASS(tyrsk::guild::NET_SIC_join_guild_request_reply);
REGISTER_CLASS(tyrsk::guild::NET_SIS_join_guild_request_reply);
REGISTER_CLASS(tyrsk::guild::NET_SIC_Modify_ApplyLevel);
REGISTER_CLASS(tyrsk::guild::NET_SIS_Modify_ApplyLevel);
REGISTER_CLASS(tyrsk::guild::NET_SIC_Modify_AutoAgree);
// The entry is made for exactly the type named, so the form that ends in _broad needs its own line
// below.
REGISTER_CLASS(tyrsk::guild::NET_SIS_Modify_AutoAgree);
REGISTER_CLASS(tyrsk::guild::NET_SIS_Modify_AutoAgree_broad);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_join_broad);

// Instantiated template variables are initialized in no fixed order, even within one file. The
// constructor of another global object therefore cannot rely on these entries being in place yet.
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_get_all_member);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_get_all_member);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_appoint);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_appoint_broad);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_demiss);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_demiss_broad);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_kick);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_kick_broad);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_leave);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_leave_broad);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_trunover);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_trunover_broad);

// The records of this group stand beside its messages instead of at the top of the file. Either
// place works, since no line depends on an earlier entry.
REGISTER_CLASS(tyrsk::guild::sGuildDiplomacy);
REGISTER_CLASS(tyrsk::guild::sGuildDiplomacyInfo);
REGISTER_CLASS(tyrsk::guild::NET_SIC_guild_declare_war);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_declare_war);
REGISTER_CLASS(tyrsk::guild::NET_SIS_send_guild_declare_war_sync);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_bedeclare_war);
REGISTER_CLASS(tyrsk::guild::NET_SIS_guild_declare_war_killnum);
REGISTER_CLASS(tyrsk::guild::NET_SIC_invite_league);
REGISTER_CLASS(tyrsk::guild::NET_SIS_invite_league);
REGISTER_CLASS(tyrsk::guild::NET_SIC_invite_league_result);
REGISTER_CLASS(tyrsk::guild::NET_SIS_invite_league_result);
REGISTER_CLASS(tyrsk::guild::NET_SIS_send_invite_league_result);
REGISTER_CLASS(tyrsk::guild::NET_SIC_relieve_league);
REGISTER_CLASS(tyrsk::guild::NET_SIS_relieve_league);
REGISTER_CLASS(tyrsk::guild::NET_SIC_cancel_invite_league);
REGISTER_CLASS(tyrsk::guild::NET_SIS_cancel_invite_league);
REGISTER_CLASS(tyrsk::guild::NET_SIC_gain_all_guild_diplomacy);
REGISTER_CLASS(tyrsk::guild::NET_SIS_gain_all_guild_diplomacy);
REGISTER_CLASS(tyrsk::guild::NET_SIC_gain_all_diplomacy_info);
REGISTER_CLASS(tyrsk::guild::NET_SIS_gain_all_diplomacy_info);

REGISTER_CLASS(tyrsk::guild::SGuildWareSellInfo);
// In this group each NET_C2S_GuildWare_ type has a NET_S2C_ partner with the same stem and the
// ending _Ret, for example ItemOp and ItemOp_Ret. A new operation that follows this pattern needs
// two lines.
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildWare_GetItems);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildWare_GetItems_Ret);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildWare_ItemOp);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildWare_ItemOp_Ret);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildWare_DelItems);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildWare_DelItems_Ret);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildWare_AutoDel);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildWare_AutoDel_Ret);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildWare_LimitBuyLv);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildWare_LimitBuyLv_Ret);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildWare_SellList);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildWare_SellList_Ret);

REGISTER_CLASS(tyrsk::guild::sGuildSkillStore);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GetGuildSkillStore);
REGISTER_CLASS(tyrsk::guild::NET_S2C_UpdateGuildSkillStore);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildActivateSkillStore);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildActivateSkillStore);
REGISTER_CLASS(tyrsk::guild::NET_C2S_GuildChangeSkillContribution);
REGISTER_CLASS(tyrsk::guild::NET_S2C_GuildChangeSkillContribution);
REGISTER_CLASS(tyrsk::guild::NET_C2S_LearnGuildSkillStore);
REGISTER_CLASS(tyrsk::guild::NET_S2C_LearnGuildSkillStore);

REGISTER_CLASS(tyrsk::guild::NET_C2S_GetGuildZhenFaList);
// The Init and Update types exist only in the NET_S2C_ direction, while Create and Remove have a
// type for each direction.
REGISTER_CLASS(tyrsk::guild::NET_S2C_InitGuildZhenFa);
REGISTER_CLASS(tyrsk::guild::NET_S2C_UpdateGuildZhenFa);
REGISTER_CLASS(tyrsk::guild::NET_C2S_CreateGuildZhenFa);
REGISTER_CLASS(tyrsk::guild::NET_S2C_CreateGuildZhenFa);
REGISTER_CLASS(tyrsk::guild::NET_C2S_RemoveGuildZhenFa);
REGISTER_CLASS(tyrsk::guild::NET_S2C_RemoveGuildZhenFa);

REGISTER_CLASS(tyrsk::guild::tagGuildGiftInfo);
REGISTER_CLASS(tyrsk::guild::NET_C2S_level_up_gift);
REGISTER_CLASS(tyrsk::guild::NET_S2C_level_up_gift_res);
REGISTER_CLASS(tyrsk::guild::NET_S2C_upate_guild_gift);

REGISTER_CLASS(tyrsk::guild::NET_SIC_SBK_Get_blessing);
REGISTER_CLASS(tyrsk::guild::NET_SIS_SBK_Get_blessing);
REGISTER_CLASS(tyrsk::guild::NET_SIC_SBK_LeaderData);
REGISTER_CLASS(tyrsk::guild::NET_SIS_SBK_LeaderData);
