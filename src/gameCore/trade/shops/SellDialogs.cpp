#include "gameCore/trade/shops/SellDialogs.h"

#include <algorithm>
#include <iterator>
#include <ranges>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/items/ItemCell.h"
#include "gameCore/trade/Goods.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

COMPONENT(SellConfirmView, GameConfirmBox) {
    FIELD(textName, itemIcon, inputSellNum, textSellTotalPrice, imgMoneyType);
    HANDLER(OnInputSellNumChanged, OnInputEndEditChanged, OnClickBtnAdd, OnClickBtnRemove, OnClickBtnOk);
}

void SellConfirmView::Open(const std::shared_ptr<GameItemGrid>& itemGrid, int32_t npcBuyNumMax, int32_t price,
                           uint8_t moneyType, SellHandler okEvent) {
    auto* box = GameUI::Instance()->GetConfirmBox<SellConfirmView>();
    if (!box) return;
    box->stack = HeldItem(itemGrid);
    box->canSellNumMax = std::min<int32_t>(npcBuyNumMax, itemGrid->item()->n16Num);
    box->price = price;
    box->okEvent = std::move(okEvent);
    ShowGoods(*box->textName, *box->itemIcon, itemGrid->tmpl(), itemGrid->GetQuality(),
              itemGrid->TryGetStrengthenLevel());
    box->imgMoneyType->SetState(moneyType);
    box->SetSellNum(1);
    box->GameConfirmBox::Open();
}

void SellConfirmView::SetSellNum(int32_t num) {
    currentSellNum = num;
    inputSellNum->SetTextSilently(std::to_string(currentSellNum));
    OnInputSellNumChanged();
}

void SellConfirmView::OnInputSellNumChanged() {
    const int32_t count = TryParseInt(inputSellNum->Text()).value_or(0);
    textSellTotalPrice->SetText(std::to_string(TotalPrice(price, count)));
    ShowSteps(*inputSellNum, count, 1, canSellNumMax);
}

void SellConfirmView::OnInputEndEditChanged() {
    const auto typed = TryParseInt(inputSellNum->Text());
    SetSellNum(!typed ? 1 : *typed > canSellNumMax ? canSellNumMax : std::max(*typed, 1));
}

void SellConfirmView::OnClickBtnOk() {
    const auto count = TryParseInt(inputSellNum->Text());
    if (!count) return;
    Close();
    const auto slot = stack.Find();
    if (!slot) return Tip::Show(kNothingToSell);
    okEvent(slot->item()->n64_serial, *count);
}

COMPONENT(PurchaseMoreSelectView, GameView) {
    FIELD(itemRoot, btnCancelSelect, btnSelectAll, textChosen);
    HANDLER(OnClickBtnCancelSelect, OnClickBtnSelectAll, OnClickBtnConfirm);
}

void PurchaseMoreSelectView::Show(Choice choice) {
    GameUI::Open("PurchaseSelectView", std::move(choice));
}

void PurchaseMoreSelectView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<ItemRegion>().AddItemListener(this);
}

bool PurchaseMoreSelectView::OnBeforeOpen(const Any& param) {
    const Choice* given = ParamAs<Choice>(param);
    if (!given) return false;
    choice = *given;
    itemRoot->SetItems(choice.itemGrids);
    OnClickBtnCancelSelect();
    return true;
}

void PurchaseMoreSelectView::OnItemContainerUpdated(int32_t icType) {
    if (icType != Constants::EICT_Bag) return;
    const auto hasLeft = [](const HeldItem& item) { return !item.Find(); };
    for (const HeldItem& item : choice.itemGrids | std::views::filter(hasLeft)) std::erase(selectItems, item.Serial());
    if (std::erase_if(choice.itemGrids, hasLeft) > 0) itemRoot->SetItems(choice.itemGrids);
    RefreshSelection();
}

bool PurchaseMoreSelectView::IsChosen(const HeldItem& item) const {
    return std::ranges::count(selectItems, item.Serial()) > 0;
}

void PurchaseMoreSelectView::OnItemClick(const HeldItem& item) {
    if (std::erase(selectItems, item.Serial()) == 0) selectItems.push_back(item.Serial());
    RefreshSelection();
}

void PurchaseMoreSelectView::OnClickBtnCancelSelect() {
    selectItems.clear();
    RefreshSelection();
}

void PurchaseMoreSelectView::OnClickBtnSelectAll() {
    selectItems.clear();
    std::ranges::transform(choice.itemGrids, std::back_inserter(selectItems), &HeldItem::Serial);
    RefreshSelection();
}

void PurchaseMoreSelectView::RefreshSelection() {
    btnCancelSelect->SetActive(!selectItems.empty());
    btnSelectAll->SetActive(selectItems.empty());
    textChosen->SetText(Format("已选 {0}/{1}", selectItems.size(), choice.maxNum));
    itemRoot->RebindItemsControl();
}

void PurchaseMoreSelectView::OnClickBtnConfirm() {
    if (std::ssize(selectItems) > choice.maxNum) return Tip::Show("超出npc收购数量，请检查后重试！");
    choice.confirmEvent(selectItems);
    Close();
}

/// A click selects or deselects the item. A long press shows its tooltip instead.
class PurchaseMoreSelectItem : public ScrollItemsViewItem, public PressHandler, public ClickHandler {
    DECLARED(PurchaseMoreSelectItem);

    static constexpr float longTime = 0.7f;

    void OnItemSourceChanged() override {
        const auto slot = Item<HeldItem>()->Find();
        ShowItemIcon(*icon, slot.get());
        textNum->SetText(slot ? std::to_string(slot->item()->n16Num) : "");
        signSelect->SetActive(Enclosing<PurchaseMoreSelectView>()->IsChosen(*Item<HeldItem>()));
    }

    void OnPointerDown(const PointerEvent&) override {
        longPressExcuted = false;
        longPress = After(longTime, [this] {
            longPressExcuted = true;
            GameUI::Instance()->itemPopupBox->ShowItem(Item<HeldItem>()->Find(), nullptr, icon->rectTransform());
        });
    }
    void OnPointerUp(const PointerEvent&) override { longPress.Stop(); }
    void OnDisable() override { longPress.Stop(); }
    void OnPointerClick(const PointerEvent&) override {
        if (!longPressExcuted) Enclosing<PurchaseMoreSelectView>()->OnItemClick(*Item<HeldItem>());
    }

    Ref<IconImage> icon;
    Ref<Label> textNum;
    Ref<Node> signSelect;
    TaskHandle longPress;
    bool longPressExcuted = false;
};

COMPONENT(PurchaseMoreSelectItem, ScrollItemsViewItem) {
    FIELD(icon, textNum, signSelect);
}

}  // namespace tyrsk
