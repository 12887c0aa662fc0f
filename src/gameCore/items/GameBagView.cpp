#include "gameCore/items/GameBagView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameConfigs/Constants.h"
#include "gameCore/character/equipment/RoleEquipItem.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/items/GameItemSplitView.h"
#include "gameCore/items/ItemCommands.h"
#include "gameCore/trade/stall/StallView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

namespace {

/// The numbers that the layout's buttons pass to OnFuncButtonClicked.
enum class Function { Shop, Warehouse, Stall, Sort, Drop, Sell, Link, Split };

bool IsStack(const GameItemGrid* slot) {
    return slot && !slot->IsEmpty() && slot->item()->n16Num > 1;
}

}  // namespace

ENUM_NAMES(GameBagOnlyShowWithSelectItem::ShowType, none, itemAndEquip, item, stackItems, equip)

COMPONENT(GameBagOnlyShowWithSelectItem, Component) {
    FIELD(param);
}

void GameBagOnlyShowWithSelectItem::RefreshShow(const GameItemGrid* selected) {
    const bool isEquip = selected && selected->equipSpec();
    const bool isItem = selected && !selected->IsEmpty() && !isEquip;
    switch (param) {
        case ShowType::none: return SetActive(false);
        case ShowType::itemAndEquip: return SetActive(isItem || isEquip);
        case ShowType::item: return SetActive(isItem);
        case ShowType::stackItems: return SetActive(isItem && IsStack(selected));
        case ShowType::equip: return SetActive(isEquip);
    }
}

COMPONENT(GameBagView, ItemContainerView) {
    FIELD(equipBag, weightInfo, onShowSelectItems);
    OPTIONAL(coin1, coin2, coin3, coin4);
    HANDLER(OnFuncButtonClicked);
}

GameBagView::GameBagView() : ItemContainerView(Constants::EICT_Bag, "背包格子:{0}/{1}") {}

void GameBagView::OnCreate() {
    Cache<ItemRegion>().AddItemListener(this);
    Cache<CoinRegion>().AddCoinListener(this);
    Cache<StallRegion>().AddStallListener(this);
    Cache<RoleRegion>().AddRoleDataListener(this);
    ShowFirstTab();
}

void GameBagView::OnOpend() {
    // A change of server clears the items without notifying listeners, so the empty bag must be shown here.
    if (Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag)) return;
    FollowSelectedItem();
    RefreshCurrentTab();
}

ON(AutoRecycleChanged) {
    if (auto* bag = GameUI::Loaded<GameBagView>()) bag->RefreshCurrentTab();
}

ON(SavedSettingsArrived) {
    Raise(AutoRecycleChanged{});
}

// Drawing

void GameBagView::RefreshUI(int32_t itemType) {
    ItemContainerView::RefreshUI(itemType);
    RefreshCoin();
    RefreshEquipedBag();
    RefreshWeightInfo();
    RefreshSelectParts();
}

void GameBagView::RefreshCoin() {
    const auto show = [](const Ref<Label>& label, int32_t coinType) {
        if (label) label->SetText(std::to_string(Cache<CoinRegion>().GetCoinNum(coinType)));
    };
    show(coin1, Constants::ECCT_BaiBaoYuanBao);
    show(coin2, Constants::ECCT_BagDiamond);
    show(coin3, Constants::ECCT_BagSilver);
    show(coin4, Constants::ECCT_BagBindSilver);
}

void GameBagView::RefreshWeightInfo() {
    weightInfo->SetText(
        Format("背包负重:{0}/{1}", Cache<RoleRegion>().currentBagWeight(), Cache<RoleRegion>().maxBagWeight()));
}

void GameBagView::RefreshEquipedBag() {
    equipBag->SetItemGridData(Cache<ItemRegion>().GetItemGrid(Constants::EICT_Equip, Constants::EEP_BagGrid), nullptr);
}

void GameBagView::RefreshSelectParts() {
    // Ignores an item that the current tab does not list, so that the player cannot sell or drop it by mistake.
    const bool isListed = selectedGrid && mItemGrids->GetItemSourceIndex(selectedGrid) >= 0;
    for (const auto& part : onShowSelectItems) part->RefreshShow(isListed ? selectedGrid.get() : nullptr);
}

void GameBagView::SetSelectItem(std::shared_ptr<GameItemGrid> slot) {
    selectedSerial = slot && !slot->IsEmpty() ? slot->item()->n64_serial : 0;
    if (slot == selectedGrid) return;
    const auto previous = std::exchange(selectedGrid, slot);
    if (previous) RefreshItem(previous->gridIndex);
    if (slot) RefreshItem(slot->gridIndex);
    RefreshSelectParts();
}

void GameBagView::FollowSelectedItem() {
    SetSelectItem(Cache<ItemRegion>().FindBagItem(selectedSerial));
}

// Changes

void GameBagView::OnItemsDataInited() {
    FollowSelectedItem();
    RefreshCurrentTab();
}

void GameBagView::OnItemContainerUpdated(int32_t icType) {
    if (icType == Constants::EICT_Bag) FollowSelectedItem();
    ItemContainerView::OnItemContainerUpdated(icType);
    if (icType == Constants::EICT_Equip) RefreshEquipedBag();
}

void GameBagView::OnItemChanged(int32_t icType, int32_t itemPos) {
    if (icType == Constants::EICT_Bag) FollowSelectedItem();
    ItemContainerView::OnItemChanged(icType, itemPos);
    if (icType == Constants::EICT_Equip && itemPos == Constants::EEP_BagGrid) RefreshEquipedBag();
    RefreshSelectParts();
}

void GameBagView::OnRoleDataUpdate(int32_t dwId) {
    if (dwId == Cache<RoleRegion>().playerRoleId()) RefreshWeightInfo();  // the limit is an attribute of the role
}

void GameBagView::OnStallItemChanged(GameStallGrid::GridType gt, int32_t, int64_t oldItemId, int64_t newItemId) {
    if (gt != GameStallGrid::GridType::item) return;
    for (const int64_t serial : {oldItemId, newItemId}) {
        if (serial > 0) RefreshItem(Cache<ItemRegion>().FindItemIndex(Constants::EICT_Bag, serial));
    }
}

// Buttons

void GameBagView::OnFuncButtonClicked(int32_t funcType) {
    switch (static_cast<Function>(funcType)) {
        case Function::Shop: return OpenAnotherView("ShopView");
        case Function::Warehouse: return OpenWarehouse();
        case Function::Stall: return OnBtnStallClicked();
        case Function::Sort: return RequestSort();
        case Function::Drop: return ItemCommands::Drop(selectedGrid);
        case Function::Sell: return ItemCommands::Sell(selectedGrid);
        case Function::Link: return ItemCommands::LinkInChat(selectedGrid);
        case Function::Split:
            if (IsStack(selectedGrid.get())) GameItemSplitView::Show(selectedGrid);
            return;
    }
    MessageBox::Show(Format("功能还未实现!{0}", funcType));
}

void GameBagView::OpenWarehouse() {
    if (!GameScene::RefusesUse()) OpenAnotherView("WareView");
}

void GameBagView::OnBtnStallClicked() {
    Cache<StallRegion>().IsPlayerRoleInStalling() ? StallView::Show(Cache<RoleRegion>().playerRoleId())
                                                  : OpenAnotherView("StallPutawayView");
}

}  // namespace tyrsk
