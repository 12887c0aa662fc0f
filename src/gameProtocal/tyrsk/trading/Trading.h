#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk::trading {

/// One offer in the market, with the complete data of its item. The item's serial identifies the offer.
struct tagTradingItemDataMsg {
    tagEquip m_ItemInfo{};  // equipSpec is unused for an item that is not equipment
    int32_t dwUpRoleID{};   // the seller
    int32_t dwBuyRoleID{};
    int32_t nUnitPrice{};
    int32_t nNumber{};
    int32_t nState{};     // an ETT_ value of NET_G2C_Delete_Trading_Role_Down
    int32_t tOvertime{};  // packed server date
    int32_t tUptime{};    // packed server date at which the offer began

    int64_t Identity() const { return m_ItemInfo.sItem.n64_serial; }
};

/// One offer in the market, without the data of its item.
struct tagTradingGetItemDataMsg {
    int64_t n64Serial{};
    int32_t dwItemId{};
    int32_t dwUpRoleID{};
    int32_t dwBuyRoleID{};
    int32_t nUnitPrice{};
    int32_t nNumber{};  // number of items still for sale
    int32_t nState{};
    int32_t tOvertime{};
    int32_t tUptime{};
};

/// Client: requests one page of the offers for a type of item.
struct NET_C2G_Load_Trading_Buy_Item {
    int32_t ScrollIndex{};  // number of the page, from 0
    bool bIsPrice{};        // true to sort by price, the cheapest first
    bool bIsSearch{};
    std::vector<int16_t> Key{};  // key of the item type, in UTF-16
};

/// Client: requests the offers for items whose name contains a keyword.
struct NET_C2G_Trading_Load_Search_Item {
    bool bIsPrice{};  // true to sort by price, the cheapest first
    FixedText<10> Key{};
    std::vector<int32_t> dwItemId{};  // ids of all item templates that match
};

/// Server: one page of offers, for a type of item or for a search.
struct NET_G2C_Load_Trading_Buy_Item {
    int32_t msgInfo{};
    int32_t ScrollIndex{};  // number of the page; with a negative number the page stays the same
    FixedText<10> Key{};
    std::vector<tagTradingItemDataMsg> item{};
};

/// Client: requests the other offers for the same item.
struct NET_C2G_Load_Trading_Onter_Buy_Item {
    int32_t dwItemId{};
    std::vector<int16_t> Key{};  // UTF-16
};

/// Server: the reply to NET_C2G_Load_Trading_Onter_Buy_Item.
struct NET_G2C_Load_Trading_Onter_Buy_Item {};

/// Client: buys items from an offer.
struct NET_C2G_Trading_BuyItem {
    int64_t n64Serial{};
    int32_t dwYuanBao{};  // total price
    int16_t num{};
};

/// Server: the result of buying items from an offer.
struct NET_G2C_Trading_BuyItem {
    int32_t nState{};
    int32_t msgInfo{};
    tagTradingGetItemDataMsg item{};
};

/// Client: requests the player's own offers.
struct NET_C2G_Load_Trading_Role_Up {};

/// Server: the player's own offers, including ended ones.
struct NET_G2C_Load_Trading_Role_Up {
    std::vector<tagTradingItemDataMsg> item{};
};

/// Client: offers an item for sale, or renews an offer.
struct NET_C2G_Trading_Up {
    int64_t n64Serial{};
    int32_t dwItemId{};
    int32_t nUnitPrice{};
    int32_t nNumber{};
};

/// Server: the result of offering an item for sale.
struct NET_G2C_Trading_Up {
    int32_t msgInfo{};
    bool bIsSplit{};
    int64_t nOld64_serial{};
    tagTradingItemDataMsg item{};
};

/// Client: ends one of the player's offers.
struct NET_C2G_Delete_Trading_Role_Down {
    int64_t n64Serial{};
};

/// Server: the new state of one of the player's offers.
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

/// Client: requests the offers whose items the player can take back.
struct NET_C2G_Load_Trading_Role_Get_Item {};

/// Server: the offers whose items the player can take back.
struct NET_G2C_Load_Trading_Role_Get_Item {
    int32_t msgInfo{};
    std::vector<tagTradingGetItemDataMsg> item{};
};

/// Client: takes the item of one offer back into the bag.
struct NET_C2G_Trading_One_Get_Item {
    int64_t n64Serial{};
};

/// Server: the result of taking an item back.
struct NET_G2C_Trading_One_Get_Item {
    int64_t n64Serial{};
    int32_t msgInfo{};
};

/// Client: takes the items of several offers back into the bag.
struct NET_C2G_Trading_All_Get_Item {
    std::vector<int64_t> n64Serial{};
};

/// Server: the result of taking back several items.
struct NET_G2C_Trading_All_Get_Item {
    int32_t msgInfo{};
};

/// Server: a notice about the state of the market.
struct NET_G2C_trading_Server_state {};

}  // namespace tyrsk::trading
