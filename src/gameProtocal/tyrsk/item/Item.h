#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk::item {

/// Client: sells an item to an NPC's shop.
struct NET_SIC_sell_to_shop {
    int64_t n64_itemserial{};
};

/// Server: the result of buying from or selling to an NPC's shop.
struct NET_SIS_feedback_from_shop {
    int32_t dw_error_code{};
    int32_t dwNPCID{};
    uint8_t byType{};
    int64_t n64TotalPrice{};
};

/// Client: drops an item.
struct NET_SIC_role_putdown_item {
    int64_t n64_serial{};
    uint8_t by_type{};
    int32_t dw_safe_code{};
};

/// Server: the result of dropping an item.
struct NET_SIS_role_putdown_item {
    int64_t n64_serial{};
    int32_t dw_error_code{};
};

/// Server: the items that the other player offers in an exchange.
struct NET_SIS_add_exchange_to_dest {
    int32_t dwSrcID{};
    std::vector<tagItem> byData{};
    std::vector<tagEquip> byEquip{};
};

/// Server: the equipment of another role cannot be shown.
struct NET_SIS_get_remote_role_equip_info_offline {
    int32_t dwError{};
};

/// Server: the penalty for a death.
struct NET_SIS_role_die_Penalty {
    int32_t m_typeId{};
};

}  // namespace tyrsk::item
