/*
 * Holds the goods of the open purchase shop: opening one clears the old goods and sends the
 * request, the reply fills purchaseShop, and a sale result can update one entry, with the
 * listeners told after the data has changed.
 */
#include "gameCore/data/regions/PurchaseShopRegion.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"

namespace tyrsk {

ShopGoods::List PurchaseShopRegion::FiltePurchaseDataByQuality(int32_t quality) const {
    // Before the goods arrive, the result is null for any quality. Later, goods without an
    // ItemTmpl record appear only in the unfiltered list.
    if (quality < 0 || !purchaseShop.list) return purchaseShop.list;
    const auto matches = std::make_shared<std::vector<shop::GemShopItemSync>>();
    for (const shop::GemShopItemSync& entry : *purchaseShop.list) {
        const auto* tmpl = config::ItemTmpl::Find(entry.dwItemId);
        if (tmpl && tmpl->quality == quality) matches->push_back(entry);
    }
    return matches;
}

void PurchaseShopRegion::SendOpenPurchaseShop(int16_t shopId) {
    ClearPurchaseShopData();  // the old data may belong to another shop
    NetManager::Send(shop::C2S_OpenTreasureShopSell{.nShopId = shopId});
}

void PurchaseShopRegion::UpdatePurchaseShopList(const shop::S2C_OpenTreasureShopSell& data) {
    purchaseShop.Fill(data.nTime, data.data);
    purchaseShopListenerList.Notify(&PurchaseShopListener::OnPurchaseShopInit);
}

void PurchaseShopRegion::SellPurchaseShopResult(const shop::S2C_SellTreasureShop& data) {
    if (const auto entry = purchaseShop.ApplyTrade(data.nError, data.data))
        purchaseShopListenerList.Notify(&PurchaseShopListener::OnPurchaseShopUpdated, *entry);
}

}  // namespace tyrsk
