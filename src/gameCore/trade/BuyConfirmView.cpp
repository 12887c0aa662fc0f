#include "gameCore/trade/BuyConfirmView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MallShop.h"
#include "gameCore/trade/Goods.h"
#include "gameCore/trade/shops/ShopView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"

namespace tyrsk {

COMPONENT(BuyConfirmView, GameConfirmBox) {
    FIELD(itemName, itemIcon, priceType, priceText, buyLimitText, buyNumInput);
    HANDLER(OnBuyNumChanged, OnBuyNumEnded, SubBuyNum, AddBuyNum, OnItemIconClicked, OnOkClicked, OnCancelClicked);
}

void BuyConfirmView::Open(int64_t itemId, int32_t itemTmplId, uint8_t priceType, int32_t price, int32_t minBuyNum,
                          int32_t maxBuyNum, bool showBuyLimitInfo, BuyHandler buyHandler,
                          int32_t itemStrengthenLevel) {
    const auto ui = GameUI::Instance();
    if (auto* box = ui ? ui->GetConfirmBox<BuyConfirmView>() : nullptr) {
        box->Show(itemId, itemTmplId, priceType, price, minBuyNum, maxBuyNum, showBuyLimitInfo, std::move(buyHandler),
                  itemStrengthenLevel);
    }
}

void BuyConfirmView::OpenShortcutBuy(int32_t itemTmplId, int32_t defaultNum) {
    for (const config::MallShop& offer : config::MallShop::configs()) {
        if (offer.itemId != itemTmplId) continue;
        return Open(offer.id, itemTmplId, static_cast<uint8_t>(offer.costType), offer.price, defaultNum,
                    MAX_BUY_NUM_LIMIT, false, {nullptr, &ShopViewItem::BuyItem});
    }
}

void BuyConfirmView::Show(int64_t id, int32_t itemTmplId, uint8_t coinType, int32_t price, int32_t min, int32_t max,
                          bool showBuyLimitInfo, BuyHandler handler, int32_t itemStrengthenLevel,
                          std::string textDesc) {
    itemId = id;
    ShowGoods(*itemName, *itemIcon, config::ItemTmpl::Find(itemTmplId), -1, itemStrengthenLevel);
    SetPrice(coinType, price);
    SetBuyNumLimit(min, max, showBuyLimitInfo);
    SetBuyNum(min);
    buyNumInput->SetInteractable(min != max);
    buyHandler = std::move(handler);
    itemTextDesc = std::move(textDesc);
    GameConfirmBox::Open();
}

void BuyConfirmView::SetPrice(uint8_t coinType, int32_t coinCount) {
    priceType->SetState(coinType);
    priceCoinCount = coinCount;
}

void BuyConfirmView::SetBuyNumLimit(int32_t min, int32_t max, bool showBuyLimitInfo) {
    maxBuyNum = max < 0 ? MAX_BUY_NUM_LIMIT : max;
    minBuyNum = std::max(min, 1);
    buyLimitText->SetText(showBuyLimitInfo && maxBuyNum < MAX_BUY_NUM_LIMIT ? Format("限购:{0}", maxBuyNum) : "");
    if (min == max) maxBuyNum = minBuyNum;  // a fixed count is at least one
}

void BuyConfirmView::SetBuyNum(int32_t num) {
    buyNum = WithinBounds(num, minBuyNum, maxBuyNum);  // 0 when the limit is used up
    buyNumInput->SetTextSilently(std::to_string(buyNum));
    RefreshPriceText();
}

void BuyConfirmView::RefreshPriceText() {
    priceText->SetText(std::to_string(TotalPrice(priceCoinCount, buyNum)));
    ShowSteps(*buyNumInput, buyNum, minBuyNum, maxBuyNum);
}

void BuyConfirmView::OnBuyNumChanged() {
    buyNum = TypedNumber(*buyNumInput, minBuyNum, maxBuyNum, 1);
    RefreshPriceText();
}

void BuyConfirmView::OnItemIconClicked() {
    if (!itemTextDesc.empty()) GameUI::Instance()->textPopupBox->ShowItem(itemTextDesc, "", itemIcon->rectTransform());
}

void BuyConfirmView::OnOkClicked() {
    // Closes first, because the handler may open this box again.
    const BuyHandler handler = buyHandler;
    Close();
    handler(itemId, priceCoinCount, buyNum);
}

}  // namespace tyrsk
