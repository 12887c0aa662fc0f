#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/TreasureShopRegion.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/trade/BuyConfirmView.h"
#include "gameCore/trade/shops/MerchantView.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"

namespace tyrsk {

/// A merchant's goods by item kind, opened as "TreasureShopView:{shop}". Shop 0 shows the server's whole list.
class TreasureShopView : public MerchantView, public TreasureShopRegion::TreasureShopListener {
    DECLARED(TreasureShopView);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<TreasureShopRegion>().AddTreasureShopListener(this);
    }
    void RequestList() override { Cache<TreasureShopRegion>().SendOpenTreasureShop(shopId); }
    void OnOpend() override { titleText->SetText(StringConfig::GetValue(Format("ShopTitle{0}", shopId))); }
    void OnTreasureShopInited() override { ShowList(Cache<TreasureShopRegion>().GetTreasureShopRefreshTime()); }
    void OnTreasureShopUpdated(const shop::GemShopItemSync& data) override { ShowEntry(data); }

    void OnClickTab(int32_t itemType) override {
        const ShopGoods::List all = Cache<TreasureShopRegion>().treasureShopList();
        if (!all) return;
        shopContent->ClearItems();
        for (const shop::GemShopItemSync& entry : *all) {
            const auto* tmpl = config::ItemTmpl::Find(entry.dwItemId);
            const bool isOfKind = itemType == kAllEntries || (tmpl && tmpl->hangUpPickUpType == itemType);
            if (isOfKind && (shopId == 0 || entry.nShopId == shopId)) shopContent->AddItem(entry);
        }
    }

    Ref<Label> titleText;
};

COMPONENT(TreasureShopView, MerchantView) {
    FIELD(titleText);
}

class TreasureShopItem : public ScrollItemsViewItem {
    DECLARED(TreasureShopItem);

    void OnItemSourceChanged() override {
        const auto& item = *Item<shop::GemShopItemSync>();
        icon->SetItemTmpl(item.dwItemId);
        priceText->SetText(std::to_string(item.nMoney));
        priceImage->SetState(item.byMoneyType);
        maxNum = item.nItemNum;
        if (item.nCanBuyNum >= 0 && (maxNum < 0 || item.nCanBuyNum < maxNum)) maxNum = item.nCanBuyNum;
        numText->SetText(maxNum < 0 ? "99999" : std::to_string(maxNum));
        buyButton->SetInteractable(maxNum != 0);
    }

    void OnBuyClicked() {
        const auto item = *Item<shop::GemShopItemSync>();
        const auto buy = [item](int64_t, int32_t, int32_t count) {
            NetManager::Send(shop::C2S_BuyTreasureShop{.dwItemId = item.dwItemId,
                                                       .nShopId = item.nShopId,
                                                       .nBuyNum = static_cast<int16_t>(count),
                                                       .nIndex = item.nIndex});
        };
        BuyConfirmView::Open(0, item.dwItemId, item.byMoneyType, item.nMoney, 0, maxNum, true, {nullptr, buy});
    }

    Ref<ItemTmplImage> icon;
    Ref<Label> priceText, numText;
    Ref<StateImage> priceImage;
    Ref<Button> buyButton;
    /// The smaller of the stock and the player's limit. Negative when both are unlimited.
    int32_t maxNum = 0;
};

COMPONENT(TreasureShopItem, ScrollItemsViewItem) {
    FIELD(icon, priceText, numText, priceImage, buyButton);
    HANDLER(OnBuyClicked);
}

}  // namespace tyrsk
