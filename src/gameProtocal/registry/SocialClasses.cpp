/*
 * Registers the types for chat, marriage, teams, family, friends, enemies, brothers and masters.
 * Every line here uses REGISTER_CLASS, so each type becomes encodable and also gets a constant
 * that puts it into the TypeCodeTable during start-up. Moving a line to another registry file
 * changes nothing about its entry, as long as that file includes the type's header and the line is
 * removed here.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/social/Brothers.h"
#include "gameProtocal/tyrsk/social/Family.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/team/Invitations.h"
#include "gameProtocal/tyrsk/team/Membership.h"
#include "gameProtocal/tyrsk/team/TeamList.h"

REGISTER_CLASS(tyrsk::NET_SIC_role_char);
REGISTER_CLASS(tyrsk::NET_SIS_role_char);
REGISTER_CLASS(tyrsk::NET_SIS_chat_item);
REGISTER_CLASS(tyrsk::NET_S2C_HearSayChannel3D);

// The macro takes one argument, and angle brackets do not protect a comma from the preprocessor.
// The plain type names used here fit; a template type with two arguments would be split and fail
// to compile.
REGISTER_CLASS(tyrsk::marry::NET_SIC_male_propose);
REGISTER_CLASS(tyrsk::marry::NET_SIS_propose_to_both);
REGISTER_CLASS(tyrsk::marry::NET_SIC_propose_reply);
REGISTER_CLASS(tyrsk::marry::NET_SIS_propose_reply_to_both);
REGISTER_CLASS(tyrsk::marry::NET_SIC_role_divorce);
REGISTER_CLASS(tyrsk::marry::NET_SIS_remote_role_divorce);
REGISTER_CLASS(tyrsk::marry::NET_SIC_invite_practice);
REGISTER_CLASS(tyrsk::marry::NET_SIC_invite_practice_reply);
// Two types cover this step, one ending in _to_both and one in _to_src, and each needs its own
// code in the table.
REGISTER_CLASS(tyrsk::marry::NET_SIS_invite_practice_to_both);
REGISTER_CLASS(tyrsk::marry::NET_SIS_invite_practice_to_src);
REGISTER_CLASS(tyrsk::marry::NET_SIC_cancel_practice);
REGISTER_CLASS(tyrsk::marry::NET_SIS_cancel_practice);
// The types from here to the end of the group lack the NET_ prefix. The macro passes the type on
// as it is, so the prefix makes no difference to how an entry is created.
REGISTER_CLASS(tyrsk::marry::C2S_AssignMarry);
REGISTER_CLASS(tyrsk::marry::S2C_AssignMarry);
REGISTER_CLASS(tyrsk::marry::C2S_MarrySelectRole);
REGISTER_CLASS(tyrsk::marry::S2C_MarrySelectRole);
REGISTER_CLASS(tyrsk::marry::C2S_MarrySelectConfirm);
REGISTER_CLASS(tyrsk::marry::S2C_MarrySelectConfirm);
REGISTER_CLASS(tyrsk::marry::S2C_MarryResult);

REGISTER_CLASS(tyrsk::team::NET_SIC_own_create_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_own_create_team);
REGISTER_CLASS(tyrsk::team::NET_SIC_dismiss_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_dismiss_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_get_team_id);
REGISTER_CLASS(tyrsk::team::NET_SIS_team_leader_set);
REGISTER_CLASS(tyrsk::team::NET_SIS_role_state_to_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_member_online);
REGISTER_CLASS(tyrsk::team::NET_SIC_leave_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_leave_team);
REGISTER_CLASS(tyrsk::team::NET_SIC_kick_member);
REGISTER_CLASS(tyrsk::team::NET_SIS_kick_member);
REGISTER_CLASS(tyrsk::team::NET_SIC_change_leader);
REGISTER_CLASS(tyrsk::team::NET_SIS_change_leader);

// This record gets an entry like the messages around it. Being used as a field of a registered
// message would not create one, because the template is instantiated only for the named type.
REGISTER_CLASS(tyrsk::team::tagApplyRoleData);
REGISTER_CLASS(tyrsk::team::NET_SIC_invite_join_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_invite_join_team);
REGISTER_CLASS(tyrsk::team::NET_SIC_invite_reply);
REGISTER_CLASS(tyrsk::team::NET_SIS_invite_reply);
REGISTER_CLASS(tyrsk::team::NET_SIS_invite_to_leader);
REGISTER_CLASS(tyrsk::team::NET_SIS_apply_data);
REGISTER_CLASS(tyrsk::team::NET_SIC_apply_join_team_reply);
REGISTER_CLASS(tyrsk::team::NET_SIS_apply_join_team_reply);
REGISTER_CLASS(tyrsk::team::NET_SIC_clean_apply);
REGISTER_CLASS(tyrsk::team::NET_S2C_delete_apply_data);
// These four names share one stem and differ only in prefix and ending. Copying the wrong one
// would still name a real type, but it would then be instantiated twice while the intended type
// had no entry, so compare the full names when editing.
REGISTER_CLASS(tyrsk::team::NET_SIS_member_invite_join_team_to_leader);
REGISTER_CLASS(tyrsk::team::NET_SIC_member_invite_join_team_replay);
REGISTER_CLASS(tyrsk::team::NET_SIS_member_invite_join_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_member_invite_join_team_reply);

REGISTER_CLASS(tyrsk::team::TeamMate);
REGISTER_CLASS(tyrsk::team::STeamListInfo);
REGISTER_CLASS(tyrsk::team::NET_C2S_Team_List);
REGISTER_CLASS(tyrsk::team::NET_S2C_Team_List);
REGISTER_CLASS(tyrsk::team::NET_SIC_change_team_att);
REGISTER_CLASS(tyrsk::team::NET_SIS_change_team_att);
REGISTER_CLASS(tyrsk::team::NET_SIC_change_team_can_join);
REGISTER_CLASS(tyrsk::team::NET_SIS_change_team_can_join);
// A record can stand in the middle of a group. Its position does not tie it to the lines that
// follow.
REGISTER_CLASS(tyrsk::team::SRolePos);
REGISTER_CLASS(tyrsk::team::NET_SIC_role_position_to_team);
REGISTER_CLASS(tyrsk::team::NET_SIS_role_position_to_team);

REGISTER_CLASS(tyrsk::social::FamilyRoleSync);
REGISTER_CLASS(tyrsk::social::C2S_GetFamilyRoleList);
REGISTER_CLASS(tyrsk::social::S2C_GetFamilyRoleList);
REGISTER_CLASS(tyrsk::social::S2C_AddChild);

// The friend, enemy and black lists each have a separate record type and a separate set of
// messages. A change to one list's messages therefore does not carry over to the registration of
// the others.
REGISTER_CLASS(tyrsk::social::tagFriendInfo);
REGISTER_CLASS(tyrsk::social::tagEnemyInfo);
REGISTER_CLASS(tyrsk::social::tagBlackInfo);
REGISTER_CLASS(tyrsk::social::sMakeFriendsItem);
REGISTER_CLASS(tyrsk::social::NET_SIS_send_friend_list);
REGISTER_CLASS(tyrsk::social::NET_SIC_role_make_friend);
REGISTER_CLASS(tyrsk::social::NET_SIS_role_make_friend);
REGISTER_CLASS(tyrsk::social::NET_SIC_role_cancel_friend);
REGISTER_CLASS(tyrsk::social::NET_SIS_role_cancel_friend);
REGISTER_CLASS(tyrsk::social::NET_SIC_recommend_friend);
REGISTER_CLASS(tyrsk::social::NET_SIS_MakeFriendsMany);
REGISTER_CLASS(tyrsk::social::NET_SIS_send_enemy_list);
REGISTER_CLASS(tyrsk::social::NET_SIC_add_enemy);
REGISTER_CLASS(tyrsk::social::NET_SIS_add_enemy);
REGISTER_CLASS(tyrsk::social::NET_SIC_delete_enemy_list);
REGISTER_CLASS(tyrsk::social::NET_SIS_delete_enemy_list);
REGISTER_CLASS(tyrsk::social::NET_SIS_send_black_list);
REGISTER_CLASS(tyrsk::social::NET_SIC_move_to_black_list);
REGISTER_CLASS(tyrsk::social::NET_SIS_move_to_black_list);
REGISTER_CLASS(tyrsk::social::NET_SIC_delete_black_list);
REGISTER_CLASS(tyrsk::social::NET_SIS_delete_black_list);
REGISTER_CLASS(tyrsk::social::NET_SIS_login_to_relation);
REGISTER_CLASS(tyrsk::social::NET_SIS_logout_to_relation);

REGISTER_CLASS(tyrsk::social::SBrotherMemberSync);
REGISTER_CLASS(tyrsk::social::NET_S2C_SyncBrotherMemberList);
REGISTER_CLASS(tyrsk::social::NET_S2C_RoleBrotherInfo);
// This type belongs to tyrsk::social, although the group after it uses tyrsk::master. Changing the
// qualifier to match that group would name a type in another namespace.
REGISTER_CLASS(tyrsk::social::NET_SIC_add_master);

REGISTER_CLASS(tyrsk::master::tagMPMember);
REGISTER_CLASS(tyrsk::master::NET_SIS_master_and_prentices);
REGISTER_CLASS(tyrsk::master::NET_SIS_new_prentice);
REGISTER_CLASS(tyrsk::master::NET_SIS_master_prentice_break);
REGISTER_CLASS(tyrsk::master::NET_SIS_prentice_graduate);
REGISTER_CLASS(tyrsk::master::NET_SIS_master_moral_and_gradates);
REGISTER_CLASS(tyrsk::master::NET_S2C_MasterExp);
