#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/PurchaseShopRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/trade/shops/MerchantView.h"
#include "gameCore/trade/shops/SellDialogs.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"

namespace tyrsk {
namespace {

/// The values of ItemTmpl::type that a merchant buys.
constexpr int32_t kStackType = 0, kEquipmentType = 1;

/// Returns the bag slots with this item that the player can sell to a merchant: the first stack of a stackable item, or
/// all pieces of equipment that have a maximum durability. Skips bound items and items on the stall.
ItemContainer SellableSlots(const config::ItemTmpl* tmpl) {
    ItemContainer slots;
    const ItemContainer* bag = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag);
    if (!bag || !tmpl) return slots;
    for (const auto& slot : *bag) {
        if (slot->IsEmpty() || slot->item()->dw_data_id != tmpl->id) continue;
        if (slot->item()->byBind != 0 || Cache<StallRegion>().FindStallGrid(slot->item()->n64_serial)) continue;
        if (tmpl->type == kStackType) return {slot};
        if (tmpl->type == kEquipmentType && slot->maxDurability() > 0) slots.push_back(slot);
    }
    return slots;
}

int32_t MaxSellCount(const shop::GemShopItemSync& entry) {
    return std::min(entry.nCanBuyNum, entry.nItemNum);
}

void OnConfirmSell(const shop::GemShopItemSync& entry, int64_t serial, int32_t sellNum) {
    NetManager::Send(shop::C2S_SellTreasureShop{.dwItemId = entry.dwItemId,
                                                .nShopId = entry.nShopId,
                                                .nSellNum = static_cast<int16_t>(sellNum),
                                                .nIndex = entry.nIndex,
                                                .n64ItemId = {serial}});
}

void OnConfirmMoreSelect(const shop::GemShopItemSync& entry, std::vector<int64_t> serials) {
    if (!serials.empty())
        NetManager::Send(shop::C2S_SellTreasureShop{.dwItemId = entry.dwItemId,
                                                    .nShopId = entry.nShopId,
                                                    .nSellNum = 0,
                                                    .nIndex = entry.nIndex,
                                                    .n64ItemId = std::move(serials)});
}

}  // namespace

/// Lists what a merchant buys, with a tab for each quality: "PurchaseView:{shop}".
class PurchaseView : public MerchantView,
                     public PurchaseShopRegion::PurchaseShopListener,
                     public ItemRegion::ItemListener {
    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<PurchaseShopRegion>().AddPurchaseShopListener(this);
        Cache<ItemRegion>().AddItemListener(this);
    }
    void RequestList() override { Cache<PurchaseShopRegion>().SendOpenPurchaseShop(shopId); }
    void OnPurchaseShopInit() override { ShowList(Cache<PurchaseShopRegion>().GetPurchaseShopRefreshTime()); }
    void OnPurchaseShopUpdated(const shop::GemShopItemSync& data) override { ShowEntry(data); }
    /// Refreshes the rows, because they show how many items the player has.
    void OnItemContainerUpdated(int32_t icType) override {
        if (icType == Constants::EICT_Bag) shopContent->RebindItemsControl();
    }
    void OnItemChanged(int32_t icType, int32_t) override { OnItemContainerUpdated(icType); }
    void OnClickTab(int32_t quality) override {
        if (const auto goods = Cache<PurchaseShopRegion>().FiltePurchaseDataByQuality(quality))
            shopContent->SetItems(*goods);
    }
};

COMPONENT(PurchaseView, MerchantView) {}

class PurchaseItem : public ScrollItemsViewItem {
    DECLARED(PurchaseItem);

    void OnItemSourceChanged() override {
        const auto& data = *Item<shop::GemShopItemSync>();
        const auto* tmpl = config::ItemTmpl::Find(data.dwItemId);
        int32_t owned = 0;
        for (const auto& slot : SellableSlots(tmpl)) owned += slot->item()->n16Num;
        textIndex->SetText(std::to_string(ItemIndex() + 1));
        icon->SetItemTmpl(tmpl);
        textName->SetText(tmpl ? tmpl->name : "");
        textQuality->SetText(tmpl ? StringConfig::GetValue("E_EquipLevel", tmpl->quality) : "");
        textNum->SetText(std::to_string(MaxSellCount(data)));
        textOwnNum->SetText(std::to_string(owned));
        textPrice->SetText(std::to_string(data.nMoney));
        priceType->SetState(data.byMoneyType);
        sellButton->SetInteractable(MaxSellCount(data) != 0);
    }

    void OnClickBtnSell() {
        const auto data = *Item<shop::GemShopItemSync>();
        const auto* tmpl = config::ItemTmpl::Find(data.dwItemId);
        if (!tmpl) return;
        const ItemContainer slots = SellableSlots(tmpl);
        if (tmpl->type == kEquipmentType) {
            const auto sell = [data](std::vector<int64_t> serials) { OnConfirmMoreSelect(data, std::move(serials)); };
            PurchaseMoreSelectView::Show(
                {std::vector<HeldItem>(slots.begin(), slots.end()), {nullptr, sell}, MaxSellCount(data)});
        } else if (tmpl->type == kStackType) {
            if (slots.empty() || slots[0]->item()->n16Num == 0) return Tip::Show(kNothingToSell);
            const auto sell = [data](int64_t serial, int32_t count) { OnConfirmSell(data, serial, count); };
            SellConfirmView::Open(slots[0], MaxSellCount(data), data.nMoney, data.byMoneyType, {nullptr, sell});
        }
    }

    Ref<ItemTmplImage> icon;
    Ref<Label> textIndex, textName, textQuality, textNum, textOwnNum, textPrice;
    Ref<StateImage> priceType;
    Ref<Button> sellButton;
};

COMPONENT(PurchaseItem, ScrollItemsViewItem) {
    FIELD(icon, textIndex, textName, textQuality, textNum, textOwnNum, textPrice, priceType, sellButton);
    HANDLER(OnClickBtnSell);
}

}  // namespace tyrsk
