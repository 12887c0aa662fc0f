/*
 * Registers the types for maps, movement, avatars, remote units, unit state and skills. Most lines
 * use REGISTER_CLASS, which makes a type encodable and also enters it in the TypeCodeTable at
 * start-up. Two lines use REFLECT alone and do only the first, so the choice of macro decides
 * whether a type can be found through the table. Keep that difference when moving or sorting
 * lines.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/RemoteUnit.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "gameProtocal/tyrsk/SkillRecords.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/map/Map.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

REGISTER_CLASS(tyrsk::NET_SIS_goto_new_map);
REGISTER_CLASS(tyrsk::NET_C2S_load_complete);
REGISTER_CLASS(tyrsk::NET_S2C_load_complete);
REGISTER_CLASS(tyrsk::NET_SIC_get_all_map_npc);
REGISTER_CLASS(tyrsk::NET_SIS_get_world_level);
REGISTER_CLASS(tyrsk::NET_SIC_posthouse);
REGISTER_CLASS(tyrsk::NET_SIS_posthouse);
// The Start and End types are separate in both directions, which gives four entries in total.
REGISTER_CLASS(tyrsk::NET_C2S_ControlRoleStart);
REGISTER_CLASS(tyrsk::NET_C2S_ControlRoleEnd);
REGISTER_CLASS(tyrsk::NET_S2C_ControlRoleStart);
REGISTER_CLASS(tyrsk::NET_S2C_ControlRoleEnd);
REGISTER_CLASS(tyrsk::C2S_LookRemoteView);

REGISTER_CLASS(tyrsk::NET_SIS_synchronize_walk);
REGISTER_CLASS(tyrsk::NET_SIS_synchronize_stand);
REGISTER_CLASS(tyrsk::NET_SIS_special_move);
REGISTER_CLASS(tyrsk::NET_SIC_mouse_walk);
REGISTER_CLASS(tyrsk::NET_SIC_stop_walk);
REGISTER_CLASS(tyrsk::NET_SIS_move_failed);
// REFLECT instantiates no kClassListEntry constant, so this line hands nothing to __ClassList. The
// type can still be encoded. Compare C2S_StopState below, which uses REGISTER_CLASS and does get
// an entry.
REFLECT(tyrsk::C2S_StopFly);  // not registered in the TypeCodeTable

REGISTER_CLASS(tyrsk::map::tag_map_trigger_info);
REGISTER_CLASS(tyrsk::map::NET_S2C_sync_map_trigger);
REGISTER_CLASS(tyrsk::map::NET_SIC_role_map_trigger);
REGISTER_CLASS(tyrsk::map::NET_SIS_role_map_trigger);
REGISTER_CLASS(tyrsk::map::NET_C2G_REQUEST_LEAVE_INSTANCE);
REGISTER_CLASS(tyrsk::map::NET_S2C_tvt_map_center_pos);

// These records nest: tagAvatarEquip holds a tagAvatarEquipBase with ten tagEquipDisplay entries
// and a tagAvatarGodArtifact with three ids. The inner types have their own lines, because an
// entry for the outer type creates none for the types of its fields. tagAvatarFashion and
// tagDisplaySet are not part of tagAvatarEquip.
REGISTER_CLASS(tyrsk::tagAvatarAtt);
REGISTER_CLASS(tyrsk::tagEquipDisplay);
REGISTER_CLASS(tyrsk::tagAvatarEquipBase);
REGISTER_CLASS(tyrsk::tagAvatarGodArtifact);
REGISTER_CLASS(tyrsk::tagAvatarEquip);
REGISTER_CLASS(tyrsk::tagAvatarFashion);
REGISTER_CLASS(tyrsk::tagDisplaySet);

REGISTER_CLASS(tyrsk::tagRemoteAttValue);
REGISTER_CLASS(tyrsk::tagRemoteCreatureData);
REGISTER_CLASS(tyrsk::tagRemoteRoleData);
REGISTER_CLASS(tyrsk::NET_SIS_get_remote_role_state);
REGISTER_CLASS(tyrsk::NET_SIS_get_remote_creature_state);
REGISTER_CLASS(tyrsk::NET_SIS_remove_remote);
// The single and the multiple form are two types with two codes, so code that handles one does not
// receive the other under the same code.
REGISTER_CLASS(tyrsk::NET_SIS_single_remote_att_change);
REGISTER_CLASS(tyrsk::NET_SIS_mutiple_remote_att_change);

REGISTER_CLASS(tyrsk::NET_SIS_set_state);
REGISTER_CLASS(tyrsk::NET_SIS_set_role_state);
REGISTER_CLASS(tyrsk::NET_S2C_set_special_state);
REGISTER_CLASS(tyrsk::C2S_StopState);
REGISTER_CLASS(tyrsk::NET_SIS_role_hp_change);
REGISTER_CLASS(tyrsk::NET_SIS_role_dead);
REGISTER_CLASS(tyrsk::NET_SIC_role_revive);
REGISTER_CLASS(tyrsk::NET_SIS_role_revive);
REGISTER_CLASS(tyrsk::NET_SIC_change_pk_value);
REGISTER_CLASS(tyrsk::NET_SIS_change_pk_state);
REGISTER_CLASS(tyrsk::NET_SIS_change_pk_value);

REGISTER_CLASS(tyrsk::NET_SIS_avatar_equip);
REGISTER_CLASS(tyrsk::NET_SIS_avatar_equip_change);
REGISTER_CLASS(tyrsk::NET_SIS_remote_role_guild_info_change);
REGISTER_CLASS(tyrsk::NET_SIS_role_title_change_broad);
REGISTER_CLASS(tyrsk::NET_SIS_change_creuture_adscription);
REGISTER_CLASS(tyrsk::NET_S2C_remote_creature_evolve);
REGISTER_CLASS(tyrsk::NET_S2C_remote_creature_scale);
REGISTER_CLASS(tyrsk::NET_SIS_other_att_change);
// The similar type that ends in _offline is in tyrsk::item and is registered in ItemsClasses.cpp.
REGISTER_CLASS(tyrsk::NET_SIC_get_remote_role_equip_info);
REGISTER_CLASS(tyrsk::NET_SIS_get_remote_role_equip_info);

REGISTER_CLASS(tyrsk::tagSkillMsgInfo);
REGISTER_CLASS(tyrsk::tagBuffMsgInfo);

REGISTER_CLASS(tyrsk::NET_SIC_skill);
REGISTER_CLASS(tyrsk::NET_SIS_skill);
REGISTER_CLASS(tyrsk::NET_SIC_start_hang);
REGISTER_CLASS(tyrsk::NET_S2C_Skill_Bullet);
// NET_S2C_Skill_Bullet on the line above has an entry, but this type has only its reflection. Code
// that starts from a type code and searches the table will not find it through this line.
REFLECT(tyrsk::NET_S2C_Del_Skill_Bullet);  // not registered in the TypeCodeTable
REGISTER_CLASS(tyrsk::NET_SIS_add_role_buffer);
REGISTER_CLASS(tyrsk::NET_SIS_update_role_buffer);
REGISTER_CLASS(tyrsk::NET_SIS_remove_role_buffer);
REGISTER_CLASS(tyrsk::NET_SIS_update_skill_cool_down);

REGISTER_CLASS(tyrsk::NET_SIS_get_role_init_state_skill);
REGISTER_CLASS(tyrsk::NET_SIS_add_skill);
REGISTER_CLASS(tyrsk::NET_SIS_update_skill);
REGISTER_CLASS(tyrsk::NET_SIS_remove_skill);
REGISTER_CLASS(tyrsk::NET_C2S_skill_auto_use);
REGISTER_CLASS(tyrsk::NET_S2C_skill_auto_use);
REGISTER_CLASS(tyrsk::NET_SIC_learn_skill);
REGISTER_CLASS(tyrsk::NET_SIS_learn_skill);
REGISTER_CLASS(tyrsk::NET_SIC_level_up_skill);
REGISTER_CLASS(tyrsk::NET_SIS_level_up_skill);
REGISTER_CLASS(tyrsk::NET_C2S_Reset_Skill);
REGISTER_CLASS(tyrsk::NET_S2C_Reset_Skill_Result);

// tyrsk::skill is a nested namespace, while NET_SIC_skill above is a type directly in tyrsk. Both
// parts of the skill list end up in the same table, since the namespace does not select a
// different one.
REGISTER_CLASS(tyrsk::skill::NET_SIC_skill_interrupt);
REGISTER_CLASS(tyrsk::skill::NET_SIS_skill_interrupt);
REGISTER_CLASS(tyrsk::skill::NET_SIC_forget_skill);
REGISTER_CLASS(tyrsk::skill::S2C_UpdateSkillLearn);
REGISTER_CLASS(tyrsk::skill::C2S_SkillChangeState);
REGISTER_CLASS(tyrsk::skill::S2C_SkillChangeState);
REGISTER_CLASS(tyrsk::skill::S2C_InitSkillStore);
REGISTER_CLASS(tyrsk::skill::C2S_ActivateSkillStore);
REGISTER_CLASS(tyrsk::skill::S2C_ActivateSkillStore);
