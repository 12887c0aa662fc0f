/*
 * Registers the item and equipment types, which come from three namespaces: tyrsk itself,
 * tyrsk::item and tyrsk::equip. Each line both reflects its type and defines a constant that
 * enters the type in the TypeCodeTable at start-up. The namespace is part of the type's identity,
 * so it must be the one in which the header declares the type.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/GroundItems.h"
#include "gameProtocal/tyrsk/ItemActions.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/equip/Equip.h"
#include "gameProtocal/tyrsk/item/Item.h"

REGISTER_CLASS(tyrsk::tagItem);
REGISTER_CLASS(tyrsk::tagRoleAttEffect);
REGISTER_CLASS(tyrsk::sBestAttInfo);
REGISTER_CLASS(tyrsk::SChangeBestAttInfo);
REGISTER_CLASS(tyrsk::tagEquipSpec);
REGISTER_CLASS(tyrsk::tagEquip);
REGISTER_CLASS(tyrsk::tagEquipViewInfo);
REGISTER_CLASS(tyrsk::tagItemOrder);
REGISTER_CLASS(tyrsk::SItemInfoSync);
REGISTER_CLASS(tyrsk::SDeadLootItem);

REGISTER_CLASS(tyrsk::NET_SIS_get_role_init_state_item);
REGISTER_CLASS(tyrsk::NET_SIS_bag_extend);
REGISTER_CLASS(tyrsk::NET_SIS_bag_weight);
REGISTER_CLASS(tyrsk::NET_SIS_new_item_add);
REGISTER_CLASS(tyrsk::NET_SIS_new_equip_add);
REGISTER_CLASS(tyrsk::NET_SIS_item_add);
REGISTER_CLASS(tyrsk::NET_SIS_item_remove);
REGISTER_CLASS(tyrsk::NET_S2C_update_item_info);
REGISTER_CLASS(tyrsk::NET_SIS_equip_change);
REGISTER_CLASS(tyrsk::NET_SIC_item_position_change);
REGISTER_CLASS(tyrsk::NET_SIS_item_position_change);
// The _extend forms are types of their own, not variants covered by the shorter names, so both
// directions are listed again.
REGISTER_CLASS(tyrsk::NET_SIC_item_position_change_extend);
REGISTER_CLASS(tyrsk::NET_SIS_item_position_change_extend);
REGISTER_CLASS(tyrsk::NET_SIC_stack_item);
REGISTER_CLASS(tyrsk::NET_SIS_stack_item);
REGISTER_CLASS(tyrsk::NET_SIC_item_reorder);
REGISTER_CLASS(tyrsk::NET_SIS_item_reorder);
REGISTER_CLASS(tyrsk::NET_SIC_item_reorder_extend);
REGISTER_CLASS(tyrsk::NET_SIS_item_reorder_extend);
REGISTER_CLASS(tyrsk::NET_G2C_ROLE_UPDATE_CONTYPE_ITEM);

REGISTER_CLASS(tyrsk::NET_SIC_use_item);
REGISTER_CLASS(tyrsk::NET_SIS_use_item);
REGISTER_CLASS(tyrsk::NET_SIC_use_luck_you);
REGISTER_CLASS(tyrsk::NET_SIS_use_luck_you);
REGISTER_CLASS(tyrsk::NET_SIC_equip);
REGISTER_CLASS(tyrsk::NET_SIS_equip);
REGISTER_CLASS(tyrsk::NET_SIC_unequip);
REGISTER_CLASS(tyrsk::NET_SIS_unequip);

REGISTER_CLASS(tyrsk::NET_SIS_synchronize_item);
REGISTER_CLASS(tyrsk::NET_SIS_role_ground_item_disappear);
REGISTER_CLASS(tyrsk::NET_SIC_role_pickup_item);
REGISTER_CLASS(tyrsk::NET_SIS_role_pickup_item);

// From here on the types are in nested namespaces. Writing tyrsk::NET_SIC_sell_to_shop without
// item:: would name a different type and so a different entry.
REGISTER_CLASS(tyrsk::item::NET_SIC_sell_to_shop);
REGISTER_CLASS(tyrsk::item::NET_SIS_feedback_from_shop);
REGISTER_CLASS(tyrsk::item::NET_SIC_role_putdown_item);
REGISTER_CLASS(tyrsk::item::NET_SIS_role_putdown_item);
REGISTER_CLASS(tyrsk::item::NET_SIS_add_exchange_to_dest);
REGISTER_CLASS(tyrsk::item::NET_SIS_get_remote_role_equip_info_offline);
REGISTER_CLASS(tyrsk::item::NET_SIS_role_die_Penalty);

REGISTER_CLASS(tyrsk::equip::NET_SIC_Decompose_begin);
REGISTER_CLASS(tyrsk::equip::NET_SIS_Decompose_result);
REGISTER_CLASS(tyrsk::equip::NET_SIC_gem_exchange);
REGISTER_CLASS(tyrsk::equip::NET_SIS_gem_exchange);
REGISTER_CLASS(tyrsk::equip::NET_C2S_MagicWeaponAttack);
REGISTER_CLASS(tyrsk::equip::NET_S2C_MagicWeaponAttack);
