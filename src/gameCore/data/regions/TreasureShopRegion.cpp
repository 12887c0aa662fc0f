/*
 * Asks the server to open a shop and passes its replies to the goods store, then tells the
 * listeners what changed.
 */
#include "gameCore/data/regions/TreasureShopRegion.h"

#include "gameBase/net/NetManager.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"

namespace tyrsk {

void TreasureShopRegion::SendOpenTreasureShop(int16_t shopId) {
    ClearShopData();  // the old data may belong to another shop
    NetManager::Send(shop::C2S_OpenTreasureShop{.nShopId = shopId});
}

void TreasureShopRegion::UpdateTreasureShopList(const shop::S2C_OpenTreasureShop& data) {
    treasureShop.Fill(data.nTime, data.data);
    treasureShopListenerList.Notify(&TreasureShopListener::OnTreasureShopInited);
}

void TreasureShopRegion::BuyTreasureShopResult(const shop::S2C_BuyTreasureShop& data) {
    // Without an entry from ApplyTrade nothing is announced; otherwise the listeners get that one
    // entry and not the whole list.
    if (const auto entry = treasureShop.ApplyTrade(data.nError, data.data))
        treasureShopListenerList.Notify(&TreasureShopListener::OnTreasureShopUpdated, *entry);
}

}  // namespace tyrsk
