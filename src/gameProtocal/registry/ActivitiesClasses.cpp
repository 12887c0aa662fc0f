/*
 * Puts the message and record classes for quests, the arena, the lottery and exploring on the list
 * that __ClassList copies into the TypeCodeTable. The entries are made during static
 * initialization, but the table gets them only when EnsureInitialized runs. The lines stand
 * outside any namespace, so they spell out the full name of the class.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/Explore.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "gameProtocal/tyrsk/quest/RewardQuest.h"

REGISTER_CLASS(tyrsk::quest::tagIncompleteQuestMsgInfo);
// The complete and the incomplete quests of the initial state are two classes with a line each,
// since an entry holds one type and one code.
REGISTER_CLASS(tyrsk::quest::NET_SIS_get_role_init_state_complete_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_get_role_init_state_incomplete_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIC_npc_accept_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_accept_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIC_complete_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_complete_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_delete_quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_quest_update_kill_creature);

REGISTER_CLASS(tyrsk::quest::RewardQuestData);
// Update, accept, complete and abandon each come as a NET_SIC_ and a NET_SIS_ class. The names are
// close to the quest classes above, which are in the same namespace: compare Complete_Reward_Quest
// with complete_quest.
REGISTER_CLASS(tyrsk::quest::NET_SIC_Update_Reward_Quest_List);
REGISTER_CLASS(tyrsk::quest::NET_SIS_Update_Reward_Quest_List);
REGISTER_CLASS(tyrsk::quest::NET_SIC_Accept_Reward_Quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_Accept_Reward_Quest);
REGISTER_CLASS(tyrsk::quest::NET_SIC_Complete_Reward_Quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_Complete_Reward_Quest);
REGISTER_CLASS(tyrsk::quest::NET_SIC_Abandon_Reward_Quest);
REGISTER_CLASS(tyrsk::quest::NET_SIS_Abandon_Reward_Quest);

REGISTER_CLASS(tyrsk::jjc::tagJJCTargetRoleInfo);
REGISTER_CLASS(tyrsk::jjc::tagJJCRecord);
REGISTER_CLASS(tyrsk::jjc::tagJJCBlob);
REGISTER_CLASS(tyrsk::jjc::tagJJCRoleInfo);
// To find the counterpart of a C2G class, replace REQUEST with SEND for INFO and RANK, and append
// _RESULT for the others. NET_G2C_SEND_JJC_WIN_REWARD_INFO has no C2G class.
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_INFO);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_SEND_JJC_INFO);
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_RANK);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_SEND_JJC_RANK);
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_PK);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_REQUEST_JJC_PK_RESULT);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO);
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_RESET_PK_CD);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_REQUEST_JJC_RESET_PK_CD_RESULT);
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_POWER_UP);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_REQUEST_JJC_POWER_UP_RESULT);
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_ADD_PK_COUNT);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT);
REGISTER_CLASS(tyrsk::jjc::NET_C2G_REQUEST_JJC_CHANGE_ENEMY);
REGISTER_CLASS(tyrsk::jjc::NET_G2C_REQUEST_JJC_CHANGE_ENEMY_RESULT);

// The names in this group have no NET_ prefix. The two SelectLottery classes differ only in C2S
// and S2C, so a mix-up is easy to overlook.
REGISTER_CLASS(tyrsk::lottery::LotterySync);
REGISTER_CLASS(tyrsk::lottery::S2C_InitLotterySync);
REGISTER_CLASS(tyrsk::lottery::C2S_SelectLottery);
REGISTER_CLASS(tyrsk::lottery::S2C_SelectLottery);

// These classes are directly in tyrsk, without a namespace of their own. SelectExplore is the one
// name here with both a C2S and an S2C class.
REGISTER_CLASS(tyrsk::ExploreRewardSync);
REGISTER_CLASS(tyrsk::NET_S2C_InitExploreReward);
REGISTER_CLASS(tyrsk::NET_S2C_UpdateExploreReward);
REGISTER_CLASS(tyrsk::NET_C2S_SelectExplore);
REGISTER_CLASS(tyrsk::NET_S2C_SelectExplore);
REGISTER_CLASS(tyrsk::MaterialCopyLimit);
REGISTER_CLASS(tyrsk::NET_S2C_UpdateMaterialCopy_Info);
