#include "gameCore/trade/shops/ShopView.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/BuyLimitRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/trade/BuyConfirmView.h"
#include "gameCore/trade/Goods.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"

namespace tyrsk {
namespace {

void AskHowMany(const tagMallItemProto& goods) {
    BuyConfirmView::Open(goods.sBase.dwID, goods.dw_data_id, goods.byCostType, goods.sBase.nPrice, 1,
                         Cache<BuyLimitRegion>().TryGetBuyLimit(goods.sBase.dwID), true,
                         {nullptr, &ShopViewItem::BuyItem});
}

/// Says why a purchase was refused, and then waits for the next result. Several purchases may be on their way, and each
/// request replaces the handler of the previous one.
void OnBought(const NET_SIS_mall_buy_item* reply) {
    if (reply) routes::Refused("E_Mall", reply->dw_error_code);
    if (const auto channel = NetManager::GameChannel()) {
        channel->responseDispatcher.Register<NET_SIS_mall_buy_item>(OnBought);
    }
}

}  // namespace

COMPONENT(ShopView, GameView) {
    FIELD(shopItemListView);
    HANDLER(OnShopTypeSelectChanged, OnBuyLotClicked, OnBuyOneClicked);
}

void ShopView::OnOpend() {
    NetManager::Send(NET_SIC_mall_get{preRequestTime});
    preRequestTime = ServerTime::Instance().GetServFormatTime();
    shopItemListView->ExpectItems();
}

void ShopView::InitData(const NET_SIS_mall_item& data) {
    auto& byKind = shopItemsData.emplace();
    for (const tagMallItemProto& goods : data.byData) {
        if (Cache<RoleRegion>().playerRoleLevel() >= goods.byDummy) byKind[goods.n8Kind].push_back(goods);
    }
    ShowGoodsOfKind();
}

void ShopView::ShowGoodsOfKind() {
    if (!shopItemsData) return;
    shopItemListView->SetSelectedIndex(-1);
    shopItemListView->SetItems((*shopItemsData)[currentShowShopType]);
}

void ShopView::OnShopTypeSelectChanged(TabView* tabs) {
    const TabItem* tab = tabs->SelectedItem();
    currentShowShopType = tab ? TryParseInt(tab->GetNode()->Name()).value_or(-1) : -1;
    ShowGoodsOfKind();
    shopItemListView->SetScrollPosition({0, 1});
}

const tagMallItemProto* ShopView::SelectedGoods() const {
    const auto* goods = shopItemListView->SelectedItem<tagMallItemProto>();
    if (!goods) MessageBox::Show("请先选中你要购买得物品");
    return goods;
}

void ShopView::OnBuyLotClicked() {
    if (const auto* goods = SelectedGoods()) AskHowMany(*goods);
}

void ShopView::OnBuyOneClicked() {
    if (const auto* goods = SelectedGoods()) ShopViewItem::BuyItem(goods->sBase.dwID, goods->sBase.nPrice, 1);
}

COMPONENT(ShopViewItem, ScrollItemsViewItem) {
    FIELD(itemName, itemIcon, priceType, priceText);
    HANDLER(OnBuyClicked, OnIconPointerClick);
}

void ShopViewItem::BuyItem(int64_t itemId, int32_t price, int32_t buyNum) {
    const NET_SIC_mall_buy_item request{
        .dw_data_id = static_cast<int32_t>(itemId), .nPrice = price, .n16BuyNum = static_cast<int16_t>(buyNum)};
    NetManager::Request<NET_SIS_mall_buy_item>(request, OnBought);
}

void ShopViewItem::OnItemSourceChanged() {
    const tagMallItemProto& goods = *Item<tagMallItemProto>();
    ShowGoods(*itemName, *itemIcon, config::ItemTmpl::Find(goods.dw_data_id));
    priceType->SetState(goods.byCostType);
    priceText->SetText(std::to_string(goods.sBase.nPrice));
}

void ShopViewItem::OnBuyClicked() {
    AskHowMany(*Item<tagMallItemProto>());
}

void ShopViewItem::OnIconPointerClick() {
    Select();
    GameUI::Instance()->itemPopupBox->ShowItem(config::ItemTmpl::Find(Item<tagMallItemProto>()->dw_data_id),
                                               itemIcon->rectTransform());
}

}  // namespace tyrsk
