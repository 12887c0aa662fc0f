#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

namespace config {
struct ItemTmpl;
}

namespace engine {
class Button;
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class IconImage;
class ScrollItemsView;

/// The page for selling: a slot for the stack to list, above the player's own listings.
class TradingPutawayPage : public Component, public ItemRegion::ItemListener {
public:
    /// Null empties the slot.
    void SetPutawayItem(const GameItemGrid* itemGrid);
    void OnHostViewClosed() { SetPutawayItem(nullptr); }

    // Answers from the server. Only they change the listings.
    void SetListingItemsData(const trading::NET_G2C_Load_Trading_Role_Up& data);
    void OnUpListingItemSuccess(const trading::NET_G2C_Trading_Up& data);
    void OnListingItemUpdated(const trading::NET_G2C_Delete_Trading_Role_Down& data);
    void OnListingItemUpdated(const trading::NET_G2C_Trading_One_Get_Item& data);

private:
    DECLARED(TradingPutawayPage);

    void OnCreate() override;
    /// Requests the player's offers. Does not empty the slot, because the player may only have compared prices on the
    /// other page.
    void OnEnable() override;
    static void RequestSellingItemsData();
    /// Updates the slot when its stack in the bag changes.
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t) override { OnItemContainerUpdated(icType); }
    void ClearPutawayItem(int64_t itemSerial);
    void SetPriceNum(int64_t num);
    void RefreshCosts();
    void StepPrice(int32_t direction);

    void OnPriceInputChanged();
    void OnPriceInputEnded() { SetPriceNum(currentPrice); }
    void OnPlusClicked() { StepPrice(1); }
    void OnMinuslicked() { StepPrice(-1); }
    void OnPutawayItemClicked();
    void OnClearPutawayItemClicked() { SetPutawayItem(nullptr); }
    void OnStartPutawayItemClicked();

    Ref<IconImage> putawayItemIcon;
    Ref<Label> putawayItemName, putawayItemNum, totalPriceInfo, managedCostInfo, tradeTaxInfo;
    Ref<InputField> onePriceInput;
    Ref<Node> putawayHelper, priceStepper;
    Ref<Button> btnClear;
    Ref<ScrollItemsView> sellingItemsList;

    int64_t putaway_itemId = 0;
    /// Null while the slot is empty.
    const config::ItemTmpl* putaway_itemTmpl = nullptr;
    int32_t putaway_itemTmplNum = 1;
    int32_t currentPrice = 0;
    std::vector<trading::tagTradingItemDataMsg> listingItems;
};

}  // namespace tyrsk
