#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Event.h"
#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class IconImage;
class StateImage;

/// Asks the player how many of an item to buy. Sends no request: passes the choice to its caller.
class BuyConfirmView : public GameConfirmBox {
public:
    /// Receives the id that the caller gave for the goods, the unit price and the count.
    using BuyHandler = Callback<int64_t, int32_t, int32_t>;

    static constexpr int32_t MAX_BUY_NUM_LIMIT = 9999;

    /// A negative `maxBuyNum` means MAX_BUY_NUM_LIMIT.
    static void Open(int64_t itemId, int32_t itemTmplId, uint8_t priceType, int32_t price, int32_t minBuyNum,
                     int32_t maxBuyNum, bool showBuyLimitInfo, BuyHandler buyHandler, int32_t itemStrengthenLevel = 0);
    /// Offers to buy the item in the mall. Uses the mall's first offer of the item, and does nothing without one.
    static void OpenShortcutBuy(int32_t itemTmplId, int32_t defaultNum = 1);

    /// A click on the icon shows `textDesc`.
    void Show(int64_t id, int32_t itemTmplId, uint8_t coinType, int32_t price, int32_t min, int32_t max,
              bool showBuyLimitInfo, BuyHandler handler, int32_t itemStrengthenLevel = 0, std::string textDesc = {});
    void OnClosed() override { buyHandler = {}; }

private:
    DECLARED(BuyConfirmView);

    void SetPrice(uint8_t coinType, int32_t coinCount);
    void SetBuyNumLimit(int32_t min, int32_t max, bool showBuyLimitInfo);
    void SetBuyNum(int32_t num);
    void RefreshPriceText();

    void OnBuyNumChanged();
    void OnBuyNumEnded() { SetBuyNum(buyNum); }
    void SubBuyNum() { SetBuyNum(buyNum - 1); }
    void AddBuyNum() { SetBuyNum(buyNum + 1); }
    void OnItemIconClicked();
    void OnOkClicked();
    void OnCancelClicked() { Close(); }

    Ref<Label> itemName, priceText, buyLimitText;
    Ref<IconImage> itemIcon;
    Ref<StateImage> priceType;
    Ref<InputField> buyNumInput;

    int64_t itemId = 0;
    std::string itemTextDesc;
    int32_t priceCoinCount = 0;
    int32_t buyNum = 1, minBuyNum = 1, maxBuyNum = MAX_BUY_NUM_LIMIT;
    BuyHandler buyHandler;
};

}  // namespace tyrsk
