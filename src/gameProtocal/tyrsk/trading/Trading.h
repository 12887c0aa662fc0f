#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk::trading {

/// One listing of the market with its whole item; the item's serial names the listing.
struct tagTradingItemDataMsg {
    tagEquip m_ItemInfo{};  // both halves, even for an ordinary item
    int32_t dwUpRoleID{};   // the seller
    int32_t dwBuyRoleID{};
    int32_t nUnitPrice{};
    int32_t nNumber{};
    int32_t nState{};     // an ETT_ value of NET_G2C_Delete_Trading_Role_Down
    int32_t tOvertime{};  // packed server date
    int32_t tUptime{};    // packed server date of putting up

    int64_t Identity() const { return m_ItemInfo.sItem.n64_serial; }
};

/// One listing without its item.
struct tagTradingGetItemDataMsg {
    int64_t n64Serial{};
    int32_t dwItemId{};
    int32_t dwUpRoleID{};
    int32_t dwBuyRoleID{};
    int32_t nUnitPrice{};
    int32_t nNumber{};  // still on offer
    int32_t nState{};
    int32_t tOvertime{};
    int32_t tUptime{};
};

/// Client: asks for one page of the listings of a type.
struct NET_C2G_Load_Trading_Buy_Item {
    int32_t ScrollIndex{};  // page, from 0
    bool bIsPrice{};        // cheapest first
    bool bIsSearch{};
    std::vector<int16_t> Key{};  // the type's key, UTF-16
};

/// Client: asks for the listings whose names match a keyword.
struct NET_C2G_Trading_Load_Search_Item {
    bool bIsPrice{};  // cheapest first
    FixedText<10> Key{};
    std::vector<int32_t> dwItemId{};  // every template that matches
};

/// Server: one page of listings, for a type or a search.
struct NET_G2C_Load_Trading_Buy_Item {
    int32_t msgInfo{};
    int32_t ScrollIndex{};  // page; negative keeps the number shown
    FixedText<10> Key{};
    std::vector<tagTradingItemDataMsg> item{};
};

/// Client: asks for the other listings of one item.
struct NET_C2G_Load_Trading_Onter_Buy_Item {
    int32_t dwItemId{};
    std::vector<int16_t> Key{};  // UTF-16
};

/// Server: answers the request for other listings.
struct NET_G2C_Load_Trading_Onter_Buy_Item {};

/// Client: buys from a listing.
struct NET_C2G_Trading_BuyItem {
    int64_t n64Serial{};
    int32_t dwYuanBao{};  // total price
    int16_t num{};
};

/// Server: the result of buying from a listing.
struct NET_G2C_Trading_BuyItem {
    int32_t nState{};
    int32_t msgInfo{};
    tagTradingGetItemDataMsg item{};
};

/// Client: asks for the player's own listings.
struct NET_C2G_Load_Trading_Role_Up {};

/// Server: the player's own listings, in any state.
struct NET_G2C_Load_Trading_Role_Up {
    std::vector<tagTradingItemDataMsg> item{};
};

/// Client: puts an item up for sale, or a listing up again.
struct NET_C2G_Trading_Up {
    int64_t n64Serial{};
    int32_t dwItemId{};
    int32_t nUnitPrice{};
    int32_t nNumber{};
};

/// Server: the result of putting an item up.
struct NET_G2C_Trading_Up {
    int32_t msgInfo{};
    bool bIsSplit{};
    int64_t nOld64_serial{};
    tagTradingItemDataMsg item{};
};

/// Client: takes one of the player's listings down.
struct NET_C2G_Delete_Trading_Role_Down {
    int64_t n64Serial{};
};

/// Server: the new state of one of the player's listings.
struct NET_G2C_Delete_Trading_Role_Down {
    static constexpr int32_t ETT_TradingUP = 1;
    static constexpr int32_t ETT_TradingDown = 2;
    static constexpr int32_t ETT_TradingSell = 3;
    static constexpr int32_t ETT_TradingOverTime = 4;
    static constexpr int32_t ETT_TradingBuy = 5;
    static constexpr int32_t ETT_TradingGetItem = 6;
    static constexpr int32_t ETT_TradingBuySell = 7;

    int64_t n64Serial{};
    int32_t nState{};     // an ETT_ value
    int32_t tOvertime{};  // packed server date
    bool isBuy{};
    int32_t msgInfo{};
};

/// Client: asks for the listings waiting to be collected.
struct NET_C2G_Load_Trading_Role_Get_Item {};

/// Server: the listings waiting to be collected.
struct NET_G2C_Load_Trading_Role_Get_Item {
    int32_t msgInfo{};
    std::vector<tagTradingGetItemDataMsg> item{};
};

/// Client: takes the item of one listing back into the bag.
struct NET_C2G_Trading_One_Get_Item {
    int64_t n64Serial{};
};

/// Server: the result of taking an item back.
struct NET_G2C_Trading_One_Get_Item {
    int64_t n64Serial{};
    int32_t msgInfo{};
};

/// Client: takes the items of several listings back.
struct NET_C2G_Trading_All_Get_Item {
    std::vector<int64_t> n64Serial{};
};

/// Server: the result of taking several items back.
struct NET_G2C_Trading_All_Get_Item {
    int32_t msgInfo{};
};

/// Server: a notice about the market's own state.
struct NET_G2C_trading_Server_state {};

}  // namespace tyrsk::trading
