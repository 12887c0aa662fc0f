#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

/// Server: the sizes, weights and items of all the player's containers.
struct NET_SIS_get_role_init_state_item {
    int16_t n16SzBag{};
    int16_t n16SzRoleWare{};
    int16_t n16BagWeight{};
    int16_t n16EquipWeight{};
    std::vector<tagItem> byData{};
    std::vector<tagEquip> byEquip{};
};

/// Server: the size of the bag or the warehouse changed.
struct NET_SIS_bag_extend {
    int32_t dw_error_code{};
    int32_t n32_type{};  // 0 bag, 1 warehouse
    int16_t n16BagNum{};
};

/// Server: the total weight (ItemTmpl::weigth) of the bag's items and of the worn equipment.
struct NET_SIS_bag_weight {
    int16_t n16BagWeight{};
    int16_t n16EquipWeight{};
};

/// Server: the player received an item in an empty slot.
struct NET_SIS_new_item_add {
    tagItem Item{};
};

/// Server: the player received a piece of equipment in an empty slot.
struct NET_SIS_new_equip_add {
    tagEquip Equip{};
    int32_t bPickUp{};
};

/// Server: the count of a stack changed.
struct NET_SIS_item_add {
    int64_t n64_serial{};
    int32_t eConType{};
    int16_t n16Index{};
    int16_t n16Num{};  // the new count, not the change
    int32_t eCreateMode{};
};

/// Server: the count or use count of an item changed, or the item was removed.
struct NET_SIS_item_remove {
    int32_t eConType{};
    int64_t n64_serial{};
    int16_t n16Index{};
    /// The remaining count, or the number of times that a single item was used. 0 removes the item.
    int16_t n16Num{};
    int32_t dwCmdID{};
};

/// Server: the use count or other changeable data of an item.
struct NET_S2C_update_item_info {
    SItemInfoSync sInfo{};
};

/// Server: the new state of a piece of equipment.
struct NET_SIS_equip_change {
    int32_t dwRoleId{};  // 0 for the player's role
    int64_t n64_serial{};
    tagEquipSpec equipSpec{};
};

/// Client: moves or splits a stack within one container.
struct NET_SIC_item_position_change {
    int32_t eConType{};
    int64_t n64_serial{};
    int16_t n16Num{};
    int16_t n16PosDst{};
    int32_t dwNPCID{};
};

/// Server: one or two items were moved, merged or split within one container.
struct NET_SIS_item_position_change {
    int32_t dw_error_code{};
    int32_t eConType{};
    int64_t n64Serial1{};
    int64_t n64Serial2{};
    int16_t n16PosDst1{};
    int16_t n16PosDst2{};
    int16_t n16Num1{};  // 0 or less: the item was removed
    int16_t n16Num2{};
    int32_t bCreateItem{};  // 1: the second item is a new stack, which was split off the first
};

/// Client: moves an item to another container.
struct NET_SIC_item_position_change_extend {
    int32_t eConTypeSrc{};
    int64_t n64Serial1{};
    int32_t eConTypeDst{};
    int16_t n16PosDst{};  // with -1 the server chooses the slot
    int32_t dwNPCID{};
};

/// Server: one or two items were moved between containers, which may belong to two roles.
struct NET_SIS_item_position_change_extend {
    int32_t eConTypeSrc1{};
    int32_t eConTypeSrc2{};
    int32_t eConTypeDst1{};
    int32_t eConTypeDst2{};
    int32_t dwSrcHeroId{};   // the role that gives the first item and receives the second; 0 for the player's role
    int32_t dwDestHeroId{};  // the role that receives the first item and gives the second
    int16_t n16PosDst1{};
    int16_t n16PosDst2{};
    int64_t n64Serial1{};
    int64_t n64Serial2{};
    int16_t n16Num1{};  // 0 or less: the item was removed
    int16_t n16Num2{};
    int32_t dwError{};
};

/// Client: merges the stacks of a container. This is the first step of sorting it.
struct NET_SIC_stack_item {
    int32_t eConType{};
};

/// Server: the stacks are merged. The client then sends the new order of the items.
struct NET_SIS_stack_item {
    int32_t eConType{};
};

/// Client: requests a new order for the items of a container.
struct NET_SIC_item_reorder {
    int32_t dwNPCID{};
    int32_t eConType{};
    std::vector<int16_t> n16Index{};  // the current slot of each item, in the new order
};

/// Server: the new order of a container's items.
struct NET_SIS_item_reorder {
    int32_t dw_error_code{};
    int32_t eConType{};
    std::vector<int16_t> n16OldIndex{};  // slot i gets the item that was in slot n16OldIndex[i]
};

/// Client: requests a new order for a container, as a list of moves.
struct NET_SIC_item_reorder_extend {
    int32_t dwNPCID{};
    int32_t eConType{};
    std::vector<tagItemOrder> byData{};
};

/// Server: the new order of a container, as a list of moves.
struct NET_SIS_item_reorder_extend {
    int32_t dw_error_code{};
    int32_t eConType{};
    std::vector<tagItemOrder> byData{};
};

/// Server: the complete data of the items in the stall that the player is viewing.
struct NET_G2C_ROLE_UPDATE_CONTYPE_ITEM {
    int32_t dwRoleID{};  // the stall's owner
    uint8_t nConType{};
    std::vector<tagItem> byData{};
    std::vector<tagEquip> byEquip{};
};

}  // namespace tyrsk
