/*
 * Puts the classes for a role's own data, its money, names, titles, pets and heroes on the list
 * that later fills the TypeCodeTable. Most lines make an entry with a type and a code, while two
 * types are merely reflected and stay out of the table. The order of the lines does not matter to
 * __ClassList, which passes on the code stored in the entry and not its position.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/AttributePoints.h"
#include "gameProtocal/tyrsk/HeroContract.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/Names.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "gameProtocal/tyrsk/title/Title.h"

REGISTER_CLASS(tyrsk::BaseRoleSync);
REGISTER_CLASS(tyrsk::tagRoleAttValue);
REGISTER_CLASS(tyrsk::tagRoleIDName);
REGISTER_CLASS(tyrsk::SJXPosInfo);
// These two make no entry, so OnRuntimeInitialize passes them over. This TalentSync is a different
// type from tyrsk::dulm::TalentSync, which is registered with a code.
REFLECT(tyrsk::TalentSync);      // not registered in the TypeCodeTable
REFLECT(tyrsk::TalentDataSync);  // not registered in the TypeCodeTable

REGISTER_CLASS(tyrsk::NET_SIC_get_role_init_state);
REGISTER_CLASS(tyrsk::NET_SIS_get_role_init_state_att);
REGISTER_CLASS(tyrsk::S2C_UpdateBaseRoleSync);
REGISTER_CLASS(tyrsk::NET_SIS_change_role_exp);
REGISTER_CLASS(tyrsk::NET_SIS_change_role_level);
REGISTER_CLASS(tyrsk::NET_SIS_single_role_att_change);
REGISTER_CLASS(tyrsk::NET_SIS_mutiple_role_att_change);
REGISTER_CLASS(tyrsk::NET_SIS_Team_Equip_Info);
// The "two" and "three" classes are not built alike: "two" has a class with and one without _data,
// while "three" has one with and one without all_, both ending in _data.
REGISTER_CLASS(tyrsk::NET_SIS_role_day_clear_two);
REGISTER_CLASS(tyrsk::NET_SIS_role_day_clear_two_data);
REGISTER_CLASS(tyrsk::NET_S2C_all_role_day_clear_three_data);
REGISTER_CLASS(tyrsk::NET_S2C_role_day_clear_three_data);

// Change, clear and set_auto_add have a class for both C2S and S2C. The sync class at the end
// exists as S2C alone.
REGISTER_CLASS(tyrsk::NET_C2S_change_role_att_point);
REGISTER_CLASS(tyrsk::NET_S2C_change_role_att_point);
REGISTER_CLASS(tyrsk::NET_C2S_clear_att_point);
REGISTER_CLASS(tyrsk::NET_S2C_clear_att_point);
REGISTER_CLASS(tyrsk::NET_C2S_set_auto_add_att_point);
REGISTER_CLASS(tyrsk::NET_S2C_set_auto_add_att_point);
REGISTER_CLASS(tyrsk::NET_S2C_sync_role_att_point);

REGISTER_CLASS(tyrsk::NET_SIS_get_role_init_state_money);
// Silver and yuanbao are each split by place into two classes, so a change to how one balance is
// sent does not reach the other.
REGISTER_CLASS(tyrsk::NET_SIS_bag_silver);
REGISTER_CLASS(tyrsk::NET_SIS_ware_silver);
REGISTER_CLASS(tyrsk::NET_SIS_bag_yuanbao);
REGISTER_CLASS(tyrsk::NET_SIS_baibao_yuanbao);
REGISTER_CLASS(tyrsk::NET_SIS_present_point);
REGISTER_CLASS(tyrsk::NET_SIS_exploits);
REGISTER_CLASS(tyrsk::NET_SIS_CurrencyChange);

REGISTER_CLASS(tyrsk::NET_SIC_role_set_some_name);
REGISTER_CLASS(tyrsk::NET_SIS_role_get_some_name);
// The record for guild names is registered here beside its messages, whereas tagRoleIDName, the
// one for roles, is in the first group.
REGISTER_CLASS(tyrsk::tagGuildIDName);
REGISTER_CLASS(tyrsk::NET_SIC_get_guild_name);
REGISTER_CLASS(tyrsk::NET_SIS_get_guild_name);

REGISTER_CLASS(tyrsk::title::tagTitleData);
// Only get_role_titles has both a NET_SIC_ and a NET_SIS_ class. Using a title has no NET_SIS_
// class of the same name.
REGISTER_CLASS(tyrsk::title::NET_SIC_get_role_titles);
REGISTER_CLASS(tyrsk::title::NET_SIS_get_role_titles);
REGISTER_CLASS(tyrsk::title::NET_SIC_use_role_title);
REGISTER_CLASS(tyrsk::title::NET_SIS_net_titles);
REGISTER_CLASS(tyrsk::title::NET_SIS_delete_title);

REGISTER_CLASS(tyrsk::pet::tagPetInfo);
REGISTER_CLASS(tyrsk::pet::NET_SIS_init_all_pet_info);
REGISTER_CLASS(tyrsk::pet::NET_SIS_add_pet);
REGISTER_CLASS(tyrsk::pet::NET_SIS_delete_pet);
// Start_fighting is the one pet action with classes under both prefixes. The capture class below
// uses NET_S2C_ instead, so a search for NET_SIS_ misses it.
REGISTER_CLASS(tyrsk::pet::NET_SIC_pet_start_fighting);
REGISTER_CLASS(tyrsk::pet::NET_SIS_pet_start_fighting);
REGISTER_CLASS(tyrsk::pet::NET_S2C_capture_pet_fail);

REGISTER_CLASS(tyrsk::hero::NET_C2S_hero_change_name);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_change_name);
REGISTER_CLASS(tyrsk::hero::NET_C2S_hero_compose);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_compose);
REGISTER_CLASS(tyrsk::hero::NET_C2S_hero_learn_skill);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_learn_skill);
REGISTER_CLASS(tyrsk::hero::NET_C2S_hero_remove);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_remove);
REGISTER_CLASS(tyrsk::hero::NET_C2S_hero_reset);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_reset);
// Unlike the actions above, revive has no S2C class of the same name. From NET_S2C_hero_all_skill
// to NET_S2C_hero_show it is the reverse: S2C classes without a C2S one.
REGISTER_CLASS(tyrsk::hero::NET_C2S_hero_revive);
REGISTER_CLASS(tyrsk::hero::NET_C2S_look_hero_info);
REGISTER_CLASS(tyrsk::hero::NET_S2C_look_hero_info);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_all_skill);
REGISTER_CLASS(tyrsk::hero::NET_S2C_init_hero_skill_info);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_att_change);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_dead);
REGISTER_CLASS(tyrsk::hero::NET_S2C_hero_show);
// From here on the hero names lack the NET_ prefix, and HeroBirth and ChangeBirthOwner again come
// in pairs.
REGISTER_CLASS(tyrsk::hero::C2S_HeroBirth);
REGISTER_CLASS(tyrsk::hero::S2C_HeroBirth);
REGISTER_CLASS(tyrsk::hero::C2S_ChangeBirthOwner);
REGISTER_CLASS(tyrsk::hero::S2C_ChangeBirthOwner);

// Although they concern heroes, these two are in tyrsk and not in tyrsk::hero, so the shorter
// qualification is needed.
REGISTER_CLASS(tyrsk::C2S_LifeHeroContract);
REGISTER_CLASS(tyrsk::S2C_LifeHeroContract);
