#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk::guild {

/// One entry in the log of the guild's warehouse.
struct SGuildWareSellInfo {
    int32_t dwRoleId{};
    int32_t dwItemId{};  // ItemTmpl id
    int32_t dwTime{};    // packed server date
    uint8_t nType{};

    int32_t Identity() const { return dwTime; }
};

/// Client: requests the items in the guild's warehouse.
struct NET_C2S_GuildWare_GetItems {};

/// Server: the items in the guild's warehouse.
struct NET_S2C_GuildWare_GetItems_Ret {
    int32_t dwErrorId{};
    std::vector<tagItem> sItem{};
    std::vector<tagEquip> sEquip{};
};

/// Client: donates an item to the guild's warehouse, or buys one with contribution points.
struct NET_C2S_GuildWare_ItemOp {
    int64_t n64Serial{};
    uint8_t nType{};  // 0 donate, 1 buy
    int16_t nNum{};
};

/// Server: the result of donating or buying an item.
struct NET_S2C_GuildWare_ItemOp_Ret {
    int32_t dwErrorId{};
    uint8_t nType{};
};

/// Client: destroys an item in the guild's warehouse.
struct NET_C2S_GuildWare_DelItems {
    int64_t byData{};  // serial of the item
};

/// Server: the result of destroying an item.
struct NET_S2C_GuildWare_DelItems_Ret {
    int32_t dwErrorId{};
    int64_t byData{};  // serial of the item
};

/// Client: switches the automatic destruction of items in the warehouse on or off.
struct NET_C2S_GuildWare_AutoDel {
    bool bAutoDel{};
};

/// Server: whether items in the warehouse are now destroyed automatically.
struct NET_S2C_GuildWare_AutoDel_Ret {
    int32_t dwErrorId{};
    bool bAutoDel{};
};

/// Client: sets the level that members need to buy from the warehouse.
struct NET_C2S_GuildWare_LimitBuyLv {
    uint8_t nLv{};  // 0 to 4; each step means several role levels
};

/// Server: the new level that members need to buy from the warehouse.
struct NET_S2C_GuildWare_LimitBuyLv_Ret {
    int32_t dwErrorId{};
    uint8_t nLv{};
};

/// Client: requests the log of the guild's warehouse.
struct NET_C2S_GuildWare_SellList {};

/// Server: the log of the guild's warehouse.
struct NET_S2C_GuildWare_SellList_Ret {
    std::vector<SGuildWareSellInfo> info{};
};

}  // namespace tyrsk::guild
