#pragma once

#include <tuple>

#include "gameProtocal/Wire.h"

namespace tyrsk::shop {

/// One offer of a shop that sells to or buys from the player. nShopId and nIndex together identify it.
struct GemShopItemSync {
    int32_t dwItemId{};  // ItemTmpl id; 0 in a result without an updated offer
    int32_t nMoney{};    // unit price
    int16_t nShopId{};
    int16_t nCanBuyNum{};  // how many this player may still buy; negative for no limit
    int16_t nItemNum{};    // how many the shop has; negative for no limit
    int16_t nIndex{};
    uint8_t byMoneyType{};  // an ECCT_ currency

    /// Includes the item, because the index may refer to another item after the shop changes its offers.
    std::tuple<int16_t, int16_t, int32_t> Identity() const { return {nShopId, nIndex, dwItemId}; }
};

/// Client: requests the items that a shop sells.
struct C2S_OpenTreasureShop {
    int16_t nShopId{};
};

/// Server: the items that a shop sells.
struct S2C_OpenTreasureShop {
    int32_t nTime{};  // packed server date at which the offers change
    std::vector<GemShopItemSync> data{};
};

/// Client: buys an item from a shop.
struct C2S_BuyTreasureShop {
    int32_t dwItemId{};
    int16_t nShopId{};
    int16_t nBuyNum{};
    int16_t nIndex{};
};

/// Server: the result of buying, with the updated offer.
struct S2C_BuyTreasureShop {
    int32_t nError{};
    GemShopItemSync data{};
};

/// Client: requests the items that a shop buys.
struct C2S_OpenTreasureShopSell {
    int16_t nShopId{};
};

/// Server: the items that a shop buys.
struct S2C_OpenTreasureShopSell {
    int32_t nTime{};  // packed server date at which the offers change
    std::vector<GemShopItemSync> data{};
};

/// Client: sells items to a shop.
struct C2S_SellTreasureShop {
    int32_t dwItemId{};
    int16_t nShopId{};
    int16_t nSellNum{};  // number of items from one stack; 0 if n64ItemId lists single items
    int16_t nIndex{};
    std::vector<int64_t> n64ItemId{};  // serial of the stack, or serials of the single items
};

/// Server: the result of selling, with the updated offer.
struct S2C_SellTreasureShop {
    int32_t nError{};
    GemShopItemSync data{};
};

}  // namespace tyrsk::shop
