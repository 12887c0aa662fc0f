#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: uses an item.
struct NET_SIC_use_item {
    int32_t dwTargetRoleID{};  // -1 for the player's role
    int64_t n64ItemID{};
    uint8_t byUseType{};  // 0 one item, 1 a batch, 3 nParam items
    bool bAutoUse{};
    int32_t nParam{};
    float pos1{};  // map x, for seeds and formations
    float pos2{};  // map z
};

/// Server: the result of using an item.
struct NET_SIS_use_item {
    int32_t dwSrcRoleID{};
    int32_t dwTarRoleID{};
    int64_t n64ItemID{};
    int32_t dw_data_id{};
    int32_t nSpellTime{};
    int32_t dw_error_code{};
    uint8_t bInmmediate{};
    int32_t in_data_num{};
    uint8_t bAutoUse{};
};

/// Client: uses a luck item.
struct NET_SIC_use_luck_you {
    int64_t n64Item{};
    uint8_t byType{};
    int32_t dwHeroId{};
};

/// Server: the new luck after a luck item was used. Read both luck values as signed numbers.
struct NET_SIS_use_luck_you {
    uint8_t ch_CurLuck{};
    uint8_t ch_ChangeLuck{};
    int32_t dw_error_code{};
};

/// Client: equips an item.
struct NET_SIC_equip {
    int32_t ePosDst{};  // an EEP_ position
    int64_t n64_serial{};
    int32_t dwHeroId{};  // the role that equips it, 0 for the player's role
};

/// Server: the result of equipping an item. A separate message moves the item.
struct NET_SIS_equip {
    int32_t dw_error_code{};
    int64_t n64_serial{};
    int32_t ePosDst{};
};

/// Client: unequips an item.
struct NET_SIC_unequip {
    int16_t n16PosDst{};  // the slot in the bag; with -1 the server chooses one
    int64_t n64_serial{};
    int32_t dwHeroId{};
};

/// Server: the result of unequipping an item.
struct NET_SIS_unequip {
    int32_t dw_error_code{};
    int64_t n64_serial{};
};

}  // namespace tyrsk
