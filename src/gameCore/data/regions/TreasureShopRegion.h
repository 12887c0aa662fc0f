/*
 * Holds the goods of one treasure shop at a time and lets listeners follow them. Opening a shop
 * clears the goods and sends the request, the reply fills them again, and each purchase result is
 * then applied to them.
 */
#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"
#include "gameCore/data/ShopGoods.h"

namespace tyrsk {

namespace shop {
struct GemShopItemSync;
struct S2C_BuyTreasureShop;
struct S2C_OpenTreasureShop;
}  // namespace shop

/// The open treasure shop, which sells to the player.
class TreasureShopRegion {
public:
    class TreasureShopListener {
    public:
        virtual void OnTreasureShopInited() {}
        virtual void OnTreasureShopUpdated(const shop::GemShopItemSync& /*data*/) {}

    protected:
        // Not virtual and not public, so a listener cannot be deleted through this interface; its
        // owner destroys it.
        ~TreasureShopListener() = default;
    };

    void AddTreasureShopListener(TreasureShopListener* listener) { treasureShopListenerList.Add(listener); }
    void RemoveTreasureShopListener(TreasureShopListener* listener) { treasureShopListenerList.Remove(listener); }

    /// Null until the server has sent the goods.
    ShopGoods::List treasureShopList() const { return treasureShop.list; }
    int32_t GetTreasureShopRefreshTime() const { return treasureShop.refreshTime; }

    void SendOpenTreasureShop(int16_t shopId);
    void UpdateTreasureShopList(const shop::S2C_OpenTreasureShop& data);
    void BuyTreasureShopResult(const shop::S2C_BuyTreasureShop& data);
    // Listeners are not told, so views must expect a null list until OnTreasureShopInited.
    void ClearShopData() { treasureShop.Clear(); }

private:
    ListenerList<TreasureShopListener> treasureShopListenerList;
    ShopGoods treasureShop;
};

}  // namespace tyrsk
