#include "engine/text/RichText.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/BuyLimitRegion.h"
#include "gameCore/data/regions/PurchaseShopRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/data/regions/TreasureShopRegion.h"
#include "gameCore/trade/market/TradingBrowsePage.h"
#include "gameCore/trade/market/TradingPutawayPage.h"
#include "gameCore/trade/market/TradingView.h"
#include "gameCore/trade/shops/ShopView.h"
#include "gameCore/trade/stall/StallView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Mall.h"
#include "gameProtocal/tyrsk/Stall.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

namespace tyrsk::routes {

// These routes do not pass a message to a window that has never been opened.

// The mall and the treasure shop

ROUTE(NET_SIS_mall_item) {
    if (auto* view = GameUI::Loaded<ShopView>()) view->InitData(msg);
}

ROUTE(NET_SIS_sync_mall_limit_buy_info) {
    Cache<BuyLimitRegion>().SetRoleBuyLimit(msg);
}
ROUTE(shop::S2C_OpenTreasureShop) {
    Cache<TreasureShopRegion>().UpdateTreasureShopList(msg);
}
ROUTE(shop::S2C_BuyTreasureShop) {
    Cache<TreasureShopRegion>().BuyTreasureShopResult(msg);
}
ROUTE(shop::S2C_OpenTreasureShopSell) {
    Cache<PurchaseShopRegion>().UpdatePurchaseShopList(msg);
}
ROUTE(shop::S2C_SellTreasureShop) {
    Cache<PurchaseShopRegion>().SellPurchaseShopResult(msg);
}

// Stalls

ROUTE(NET_SIS_stall_get_title) {
    DataPool::Instance().SetStallName(msg.dwStallRoleID, msg.szTitle.Text());
    if (CEntity* unit = GameScene::FindUnit(msg.dwStallRoleID)) unit->SetStallName(AsWritten(msg.szTitle.Text()));
    if (auto* view = GameUI::Loaded<StallView>()) view->OnStallNamed(msg.dwStallRoleID);
}

ROUTE(NET_G2C_NEW_STALL_UPDATE_ITEM) {
    if (IsPlayerRole(msg.dwRoleID)) return Cache<StallRegion>().UpdateRoleStall(msg);
    if (auto* view = GameUI::Loaded<StallView>()) view->OnRemoteUpdate(msg);
}

ROUTE_PASSING_ON(NET_G2C_ROLE_UPDATE_CONTYPE_ITEM) {
    if (auto* view = GameUI::Loaded<StallView>()) view->UpdateItemDetailDataCache(msg);
}

ROUTE_PASSING_ON(NET_G2C_NEW_STALL_PET_LIST) {
    if (auto* view = GameUI::Loaded<StallView>()) view->UpdatePetDetailDataCache(msg);
}

// The market

ROUTE(trading::NET_G2C_Load_Trading_Buy_Item) {
    Refused("E_Trading", msg.msgInfo);
    if (auto* view = GameUI::Loaded<TradingView>()) view->browsePage->itemsPanel->OnItemsDataRecived(msg);
}

ROUTE(trading::NET_G2C_Load_Trading_Role_Up) {
    if (auto* view = GameUI::Loaded<TradingView>()) view->putawayPage->SetListingItemsData(msg);
}

ROUTE(trading::NET_G2C_Delete_Trading_Role_Down) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    if (auto* view = GameUI::Loaded<TradingView>()) view->putawayPage->OnListingItemUpdated(msg);
}

ROUTE(trading::NET_G2C_Trading_Up) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    TipKey("C_Trading_12");
    if (auto* view = GameUI::Loaded<TradingView>()) view->putawayPage->OnUpListingItemSuccess(msg);
}

ROUTE(trading::NET_G2C_Trading_BuyItem) {
    auto* view = GameUI::Loaded<TradingView>();
    if (Refused("E_Trading", msg.msgInfo)) {
        if (view) view->browsePage->itemsPanel->CheckPage();
        return;
    }
    TipKey("C_Trading_13");
    if (view) view->browsePage->OnBuyItemSuccess(msg);
}

ROUTE(trading::NET_G2C_Trading_One_Get_Item) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    if (auto* view = GameUI::Loaded<TradingView>()) view->putawayPage->OnListingItemUpdated(msg);
}

ROUTE(trading::NET_G2C_Trading_All_Get_Item) {
    Refused("E_Trading", msg.msgInfo);
}

}  // namespace tyrsk::routes
