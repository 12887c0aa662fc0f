#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

/// Server: the sizes, weights and whole contents of the player's containers.
struct NET_SIS_get_role_init_state_item {
    int16_t n16SzBag{};
    int16_t n16SzRoleWare{};
    int16_t n16BagWeight{};
    int16_t n16EquipWeight{};
    std::vector<tagItem> byData{};
    std::vector<tagEquip> byEquip{};
};

/// Server: the bag or the warehouse has a new size.
struct NET_SIS_bag_extend {
    int32_t dw_error_code{};
    int32_t n32_type{};  // 0 bag, 1 warehouse
    int16_t n16BagNum{};
};

/// Server: the weights now carried and worn.
struct NET_SIS_bag_weight {
    int16_t n16BagWeight{};
    int16_t n16EquipWeight{};
};

/// Server: a new item fills a slot.
struct NET_SIS_new_item_add {
    tagItem Item{};
};

/// Server: a new piece of equipment fills a slot.
struct NET_SIS_new_equip_add {
    tagEquip Equip{};
    int32_t bPickUp{};
};

/// Server: a stack has a new count.
struct NET_SIS_item_add {
    int64_t n64_serial{};
    int32_t eConType{};
    int16_t n16Index{};
    int16_t n16Num{};  // the new count, not the change
    int32_t eCreateMode{};
};

/// Server: an item shrinks or leaves its slot.
struct NET_SIS_item_remove {
    int32_t eConType{};
    int64_t n64_serial{};
    int16_t n16Index{};
    int16_t n16Num{};  // 0 empties the slot; else the count left, or a single item's uses spent
    int32_t dwCmdID{};
};

/// Server: an item's counters changed.
struct NET_S2C_update_item_info {
    SItemInfoSync sInfo{};
};

/// Server: the new state of a piece of equipment.
struct NET_SIS_equip_change {
    int32_t dwRoleId{};  // 0 for the player's own role
    int64_t n64_serial{};
    tagEquipSpec equipSpec{};
};

/// Client: moves or splits a stack inside one container.
struct NET_SIC_item_position_change {
    int32_t eConType{};
    int64_t n64_serial{};
    int16_t n16Num{};
    int16_t n16PosDst{};
    int32_t dwNPCID{};
};

/// Server: up to two items moved, merged or split inside one container.
struct NET_SIS_item_position_change {
    int32_t dw_error_code{};
    int32_t eConType{};
    int64_t n64Serial1{};
    int64_t n64Serial2{};
    int16_t n16PosDst1{};
    int16_t n16PosDst2{};
    int16_t n16Num1{};  // 0 or less: the item is gone
    int16_t n16Num2{};
    int32_t bCreateItem{};  // 1: the second item is a new stack split off the first
};

/// Client: moves an item to another container.
struct NET_SIC_item_position_change_extend {
    int32_t eConTypeSrc{};
    int64_t n64Serial1{};
    int32_t eConTypeDst{};
    int16_t n16PosDst{};  // -1 lets the server choose
    int32_t dwNPCID{};
};

/// Server: up to two items moved between containers, perhaps of two roles.
struct NET_SIS_item_position_change_extend {
    int32_t eConTypeSrc1{};
    int32_t eConTypeSrc2{};
    int32_t eConTypeDst1{};
    int32_t eConTypeDst2{};
    int32_t dwSrcHeroId{};   // gives the first item and receives the second; 0 for the own role
    int32_t dwDestHeroId{};  // receives the first item and gives the second
    int16_t n16PosDst1{};
    int16_t n16PosDst2{};
    int64_t n64Serial1{};
    int64_t n64Serial2{};
    int16_t n16Num1{};  // 0 or less: the item is gone
    int16_t n16Num2{};
    int32_t dwError{};
};

/// Client: merges the stacks of a container, the first step of a sort.
struct NET_SIC_stack_item {
    int32_t eConType{};
};

/// Server: the stacks are merged; the client answers with the order it wants.
struct NET_SIS_stack_item {
    int32_t eConType{};
};

/// Client: asks for a container's items in a new order.
struct NET_SIC_item_reorder {
    int32_t dwNPCID{};
    int32_t eConType{};
    std::vector<int16_t> n16Index{};  // the present slot of each item, in the order wanted
};

/// Server: a container's new order.
struct NET_SIS_item_reorder {
    int32_t dw_error_code{};
    int32_t eConType{};
    std::vector<int16_t> n16OldIndex{};  // slot i takes what was in slot n16OldIndex[i]
};

/// Client: asks for a sort given as single moves.
struct NET_SIC_item_reorder_extend {
    int32_t dwNPCID{};
    int32_t eConType{};
    std::vector<tagItemOrder> byData{};
};

/// Server: a sort given as single moves.
struct NET_SIS_item_reorder_extend {
    int32_t dw_error_code{};
    int32_t eConType{};
    std::vector<tagItemOrder> byData{};
};

/// Server: the full records of the items in a stall being looked at.
struct NET_G2C_ROLE_UPDATE_CONTYPE_ITEM {
    int32_t dwRoleID{};  // the stall's owner
    uint8_t nConType{};
    std::vector<tagItem> byData{};
    std::vector<tagEquip> byEquip{};
};

}  // namespace tyrsk
