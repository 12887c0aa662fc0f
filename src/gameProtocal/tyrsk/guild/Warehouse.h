#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk::guild {

/// One line of the warehouse's log.
struct SGuildWareSellInfo {
    int32_t dwRoleId{};
    int32_t dwItemId{};  // ItemTmpl id
    int32_t dwTime{};    // packed server date
    uint8_t nType{};

    int32_t Identity() const { return dwTime; }
};

/// Client: asks for the warehouse's contents.
struct NET_C2S_GuildWare_GetItems {};

/// Server: the warehouse's contents.
struct NET_S2C_GuildWare_GetItems_Ret {
    int32_t dwErrorId{};
    std::vector<tagItem> sItem{};
    std::vector<tagEquip> sEquip{};
};

/// Client: donates an item to the warehouse or exchanges one out of it.
struct NET_C2S_GuildWare_ItemOp {
    int64_t n64Serial{};
    uint8_t nType{};  // 0 donate, 1 exchange
    int16_t nNum{};
};

/// Server: the result of a donation or an exchange.
struct NET_S2C_GuildWare_ItemOp_Ret {
    int32_t dwErrorId{};
    uint8_t nType{};
};

/// Client: destroys an item of the warehouse.
struct NET_C2S_GuildWare_DelItems {
    int64_t byData{};  // its serial
};

/// Server: the result of destroying an item.
struct NET_S2C_GuildWare_DelItems_Ret {
    int32_t dwErrorId{};
    int64_t byData{};  // its serial
};

/// Client: switches automatic destruction.
struct NET_C2S_GuildWare_AutoDel {
    bool bAutoDel{};
};

/// Server: whether automatic destruction is now on.
struct NET_S2C_GuildWare_AutoDel_Ret {
    int32_t dwErrorId{};
    bool bAutoDel{};
};

/// Client: sets the warehouse's purchase level.
struct NET_C2S_GuildWare_LimitBuyLv {
    uint8_t nLv{};  // 0 to 4
};

/// Server: the purchase level now in force.
struct NET_S2C_GuildWare_LimitBuyLv_Ret {
    int32_t dwErrorId{};
    uint8_t nLv{};
};

/// Client: asks for the warehouse's log.
struct NET_C2S_GuildWare_SellList {};

/// Server: the warehouse's log.
struct NET_S2C_GuildWare_SellList_Ret {
    std::vector<SGuildWareSellInfo> info{};
};

}  // namespace tyrsk::guild
