#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Event.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/items/HeldItem.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class IconImage;
class ScrollItemsView;
class StateImage;

inline constexpr const char* kNothingToSell = "您并无该物品，无法出售！";

/// Asks the player how much of a stack to sell to a merchant.
class SellConfirmView : public GameConfirmBox {
public:
    /// Receives the stack's serial and the count.
    using SellHandler = Callback<int64_t, int32_t>;

    static void Open(const std::shared_ptr<GameItemGrid>& itemGrid, int32_t npcBuyNumMax, int32_t price,
                     uint8_t moneyType, SellHandler okEvent);

private:
    DECLARED(SellConfirmView);

    void SetSellNum(int32_t num);
    /// Does not limit the count, because the player may still be typing it.
    void OnInputSellNumChanged();
    void OnInputEndEditChanged();
    void OnClickBtnAdd() {
        if (currentSellNum < canSellNumMax) SetSellNum(currentSellNum + 1);
    }
    void OnClickBtnRemove() {
        if (currentSellNum > 1) SetSellNum(currentSellNum - 1);
    }
    void OnClickBtnOk();

    Ref<Label> textName, textSellTotalPrice;
    Ref<IconImage> itemIcon;
    Ref<InputField> inputSellNum;
    Ref<StateImage> imgMoneyType;

    HeldItem stack;
    int32_t canSellNumMax = 0, price = 0, currentSellNum = 1;
    SellHandler okEvent;
};

/// The window in which the player selects the equipment to sell: "PurchaseSelectView". It removes items that leave the
/// bag.
class PurchaseMoreSelectView : public GameView, public ItemRegion::ItemListener {
public:
    struct Choice {
        std::vector<HeldItem> itemGrids;
        /// Receives the serials in the order of selection.
        Callback<std::vector<int64_t>> confirmEvent;
        int32_t maxNum = 0;
    };

    static void Show(Choice choice);

    bool IsChosen(const HeldItem& item) const;
    void OnItemClick(const HeldItem& item);

private:
    DECLARED(PurchaseMoreSelectView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t) override { OnItemContainerUpdated(icType); }
    void RefreshSelection();
    void OnClickBtnCancelSelect();
    void OnClickBtnSelectAll();
    void OnClickBtnConfirm();

    Ref<ScrollItemsView> itemRoot;
    Ref<Node> btnCancelSelect, btnSelectAll;
    Ref<Label> textChosen;

    Choice choice;
    /// Serials, in the order of selection.
    std::vector<int64_t> selectItems;
};

}  // namespace tyrsk
