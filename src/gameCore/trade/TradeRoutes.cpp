#include "gameCore/data/DataPool.h"
#include "gameCore/data/Route.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Mall.h"
#include "gameProtocal/tyrsk/Stall.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

namespace tyrsk::routes {

// The mall and the treasure shop

ROUTE(NET_SIS_mall_item) {
    // TODO(trade): GameUI's "ShopView", if found: InitData(msg)
}

ROUTE(NET_SIS_sync_mall_limit_buy_info) {
    Cache().SetRoleBuyLimit(msg);
}
ROUTE(shop::S2C_OpenTreasureShop) {
    Cache().UpdateTreasureShopList(msg);
}
ROUTE(shop::S2C_BuyTreasureShop) {
    Cache().BuyTreasureShopResult(msg);
}
ROUTE(shop::S2C_OpenTreasureShopSell) {
    Cache().UpdatePurchaseShopList(msg);
}
ROUTE(shop::S2C_SellTreasureShop) {
    Cache().SellPurchaseShopResult(msg);
}

// Stalls

ROUTE(NET_SIS_stall_get_title) {
    DataPool::Instance().SetStallName(msg.dwStallRoleID, msg.szTitle.Text());
    // TODO(trade): the role's unit, if on the map: SetStallName(title)
}

ROUTE(NET_G2C_NEW_STALL_UPDATE_ITEM) {
    if (IsPlayerRole(msg.dwRoleID)) Cache().UpdateRoleStall(msg);
    // TODO(trade): for any other role, GameUI's "StallView", if found: OnRemoteUpdate(msg)
}

ROUTE_PASSING_ON(NET_G2C_ROLE_UPDATE_CONTYPE_ITEM) {
    // TODO(trade): GameUI's "StallView", if found: UpdateItemDetailDataCache(msg)
}

ROUTE_PASSING_ON(NET_G2C_NEW_STALL_PET_LIST) {
    // TODO(trade): GameUI's "StallView", if found: UpdatePetDetailDataCache(msg)
}

// The market

ROUTE(trading::NET_G2C_Load_Trading_Buy_Item) {
    Refused("E_Trading", msg.msgInfo);
    // TODO(trade): error or not, "TradingView", if found: its browse page's item panel's OnItemsDataRecived(msg)
}

ROUTE(trading::NET_G2C_Load_Trading_Role_Up) {
    // TODO(trade): "TradingView", if found: SetListingItemsData(msg)
}

ROUTE(trading::NET_G2C_Delete_Trading_Role_Down) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    // TODO(trade): "TradingView", if found: OnListingItemUpdated(msg)
}

ROUTE(trading::NET_G2C_Trading_Up) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    TipKey("C_Trading_12");
    // TODO(trade): "TradingView", if found: OnUpListingItemSuccess(msg)
}

ROUTE(trading::NET_G2C_Trading_BuyItem) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    TipKey("C_Trading_13");
    // TODO(trade): "TradingView", if found: its browse page's OnBuyItemSuccess(msg)
}

ROUTE(trading::NET_G2C_Trading_One_Get_Item) {
    if (Refused("E_Trading", msg.msgInfo)) return;
    // TODO(trade): "TradingView", if found: OnListingItemUpdated(msg)
}

ROUTE(trading::NET_G2C_Trading_All_Get_Item) {
    Refused("E_Trading", msg.msgInfo);
}

}  // namespace tyrsk::routes
