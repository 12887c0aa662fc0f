#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: uses an item.
struct NET_SIC_use_item {
    int32_t dwTargetRoleID{};  // -1 for the player's own role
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

/// Server: the luck after a luck item; both values are read as signed.
struct NET_SIS_use_luck_you {
    uint8_t ch_CurLuck{};
    uint8_t ch_ChangeLuck{};
    int32_t dw_error_code{};
};

/// Client: puts a piece on.
struct NET_SIC_equip {
    int32_t ePosDst{};  // an EEP_ position
    int64_t n64_serial{};
    int32_t dwHeroId{};  // the wearer, 0 for the own role
};

/// Server: the result of putting a piece on; the move itself comes as a position change.
struct NET_SIS_equip {
    int32_t dw_error_code{};
    int64_t n64_serial{};
    int32_t ePosDst{};
};

/// Client: takes a piece off.
struct NET_SIC_unequip {
    int16_t n16PosDst{};  // bag slot; -1 lets the server choose
    int64_t n64_serial{};
    int32_t dwHeroId{};
};

/// Server: the result of taking a piece off.
struct NET_SIS_unequip {
    int32_t dw_error_code{};
    int64_t n64_serial{};
};

}  // namespace tyrsk
