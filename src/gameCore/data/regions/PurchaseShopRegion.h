#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"
#include "gameCore/data/ShopGoods.h"

namespace tyrsk {

namespace shop {
struct GemShopItemSync;
struct S2C_OpenTreasureShopSell;
struct S2C_SellTreasureShop;
}  // namespace shop

/// The open purchase shop, which buys from the player.
class PurchaseShopRegion {
public:
    class PurchaseShopListener {
    public:
        virtual void OnPurchaseShopInit() {}
        virtual void OnPurchaseShopUpdated(const shop::GemShopItemSync& /*data*/) {}

    protected:
        ~PurchaseShopListener() = default;
    };

    void AddPurchaseShopListener(PurchaseShopListener* listener) { purchaseShopListenerList.Add(listener); }
    void RemovePurchaseShopListener(PurchaseShopListener* listener) { purchaseShopListenerList.Remove(listener); }

    /// Null until the server has sent the goods.
    ShopGoods::List purchaseShopList() const { return purchaseShop.list; }
    /// A new list with the goods of this quality. For a negative `quality`, returns the shop's own list.
    ShopGoods::List FiltePurchaseDataByQuality(int32_t quality) const;
    int32_t GetPurchaseShopRefreshTime() const { return purchaseShop.refreshTime; }

    void SendOpenPurchaseShop(int16_t shopId);
    void UpdatePurchaseShopList(const shop::S2C_OpenTreasureShopSell& data);
    void SellPurchaseShopResult(const shop::S2C_SellTreasureShop& data);
    void ClearPurchaseShopData() { purchaseShop.Clear(); }

private:
    ListenerList<PurchaseShopListener> purchaseShopListenerList;
    ShopGoods purchaseShop;
};

}  // namespace tyrsk
