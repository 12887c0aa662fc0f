#pragma once

#include <cstdint>
#include <memory>

#include "engine/scene/Event.h"
#include "gameCore/items/HeldItem.h"
#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class InputField;
class Label;
class Toggle;
}  // namespace engine

namespace tyrsk {

class GameStallData;
class GameStallGrid;
class IconImage;
struct BaseRoleSync;

/// Asks for the currency and the unit price of an item or a pet that the player puts on the stall.
class StallItemListingView : public GameConfirmBox {
public:
    /// These callbacks receive the item or pet, the currency and the price.
    using ItemAction = Callback<const GameItemGrid&, int32_t, int32_t>;
    using PetAction = Callback<const BaseRoleSync&, int32_t, int32_t>;

    static void Show(const std::shared_ptr<GameItemGrid>& item, ItemAction callback);
    static void Show(const BaseRoleSync& pet, PetAction callback);
    void OnClosed() override;

private:
    DECLARED(StallItemListingView);

    void Ask(int32_t recommended, int32_t least, int32_t most);
    void SetPriceType(int32_t coinType);
    void SetPriceNum(int32_t num);
    void RefreshDesc();
    void OnPriceInputChanged();
    void OnPriceInputEnded();
    void OnCoinToggled();
    void OnOkClicked();

    Ref<Label> itemName, desc;
    Ref<IconImage> itemIcon;
    Ref<Toggle> selectCoin1, selectCoin4;
    Ref<InputField> priceInput;

    int32_t recommendPrice = 0, minPrice = 0, maxPrice = 0;
    int32_t currentPriceType = 0, currentPrice = 0;
    HeldItem itemGridData;
    ItemAction listingAction;
    int32_t petId = 0;
    PetAction petListingAction;
};

/// Asks for confirmation before an item or a pet is taken off the player's stall.
class StallItemDelistingView : public GameConfirmBox {
public:
    /// Does not call `callback` if the slot holds something else when the player confirms.
    static void Show(const std::shared_ptr<GameStallGrid>& slot, Callback<GameStallGrid&> callback);
    void OnClosed() override;

private:
    DECLARED(StallItemDelistingView);

    void OnOkClicked();

    Ref<Label> itemName, price, desc;
    Ref<IconImage> itemIcon;

    std::shared_ptr<GameStallGrid> itemData;
    int64_t shownId = 0;
    Callback<GameStallGrid&> delistingAction;
};

/// Handles a double click in the bag. Offers to take the item off the stall if it is there, otherwise to put it on the
/// stall.
void ShowItemAddOrRemove(const std::shared_ptr<GameItemGrid>& item, const std::shared_ptr<GameStallData>& stall,
                         StallItemListingView::ItemAction up, Callback<GameStallGrid&> down);

}  // namespace tyrsk
