#pragma once

#include <tuple>

#include "gameProtocal/Wire.h"

namespace tyrsk::shop {

/// One entry that a shop sells or buys; nShopId and nIndex together name it.
struct GemShopItemSync {
    int32_t dwItemId{};  // ItemTmpl id; 0 in a result that updates no entry
    int32_t nMoney{};    // unit price
    int16_t nShopId{};
    int16_t nCanBuyNum{};  // left for this player; negative sells without limit
    int16_t nItemNum{};    // stock; negative sells without limit
    int16_t nIndex{};
    uint8_t byMoneyType{};  // an ECCT_ currency

    /// When a shop changes its goods, another item may get the same index.
    std::tuple<int16_t, int16_t, int32_t> Identity() const { return {nShopId, nIndex, dwItemId}; }
};

/// Client: asks for what a shop sells.
struct C2S_OpenTreasureShop {
    int16_t nShopId{};
};

/// Server: what a shop sells.
struct S2C_OpenTreasureShop {
    int32_t nTime{};  // packed server date of the next refresh
    std::vector<GemShopItemSync> data{};
};

/// Client: buys from an entry.
struct C2S_BuyTreasureShop {
    int32_t dwItemId{};
    int16_t nShopId{};
    int16_t nBuyNum{};
    int16_t nIndex{};
};

/// Server: the result of buying, and the entry as it now stands.
struct S2C_BuyTreasureShop {
    int32_t nError{};
    GemShopItemSync data{};
};

/// Client: asks for what a shop buys.
struct C2S_OpenTreasureShopSell {
    int16_t nShopId{};
};

/// Server: what a shop buys.
struct S2C_OpenTreasureShopSell {
    int32_t nTime{};  // packed server date of the next refresh
    std::vector<GemShopItemSync> data{};
};

/// Client: sells to an entry.
struct C2S_SellTreasureShop {
    int32_t dwItemId{};
    int16_t nShopId{};
    int16_t nSellNum{};  // count from one stack; 0 when single pieces are listed
    int16_t nIndex{};
    std::vector<int64_t> n64ItemId{};  // serials of the stack or the pieces
};

/// Server: the result of selling, and the entry as it now stands.
struct S2C_SellTreasureShop {
    int32_t nError{};
    GemShopItemSync data{};
};

}  // namespace tyrsk::shop
