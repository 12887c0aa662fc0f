#include "gameCore/data/ShopGoods.h"

#include "gameCore/data/RecordList.h"
#include "gameCore/data/Route.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"

namespace tyrsk {

void ShopGoods::Fill(int32_t time, const std::vector<shop::GemShopItemSync>& goods) {
    refreshTime = time;
    Ensure(list) = goods;
}

std::optional<shop::GemShopItemSync> ShopGoods::ApplyTrade(int32_t error, const shop::GemShopItemSync& stock) {
    routes::RefusedAboveZero("E_Shop", error);
    if (stock.dwItemId == 0 || !list) return std::nullopt;
    for (shop::GemShopItemSync& entry : *list) {
        if (entry.nShopId != stock.nShopId || entry.nIndex != stock.nIndex) continue;
        entry.dwItemId = stock.dwItemId;
        entry.nItemNum = stock.nItemNum;
        entry.nCanBuyNum = stock.nCanBuyNum;
        return entry;
    }
    return std::nullopt;
}

void ShopGoods::Clear() {
    if (list) list->clear();
    list.reset();
}

}  // namespace tyrsk
