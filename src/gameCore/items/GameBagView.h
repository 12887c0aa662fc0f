#pragma once

#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/items/ItemContainerView.h"

namespace tyrsk {

class RoleEquipItem;

/// A part of the bag window that is visible only while a certain kind of item is selected.
class GameBagOnlyShowWithSelectItem : public Component {
public:
    enum class ShowType : uint8_t { none, itemAndEquip, item, stackItems, equip };

    void RefreshShow(const GameItemGrid* selected);

    ShowType param = ShowType::none;
};

/// "BagView". Listens to changes even while it is closed.
class GameBagView : public ItemContainerView,
                    public CoinRegion::CoinListener,
                    public StallRegion::IStallListener,
                    public RoleRegion::RoleDataListener {
public:
    GameBagView();

    void RefreshUI(int32_t itemType = 0) override;
    /// The selected slot. The selection follows its item, and ends when the item leaves the bag.
    const std::shared_ptr<GameItemGrid>& selectItem() const { return selectedGrid; }
    void SetSelectItem(std::shared_ptr<GameItemGrid> slot);
    void OnFuncButtonClicked(int32_t funcType);

private:
    DECLARED(GameBagView);

    void OnCreate() override;
    void OnOpend() override;
    void RefreshCoin();
    void RefreshWeightInfo();
    void RefreshEquipedBag();
    void RefreshSelectParts();
    void FollowSelectedItem();
    void OpenWarehouse();
    void OnBtnStallClicked();

    void OnItemsDataInited() override;
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t itemPos) override;
    void OnBagWeightChanged() override { RefreshWeightInfo(); }
    void OnRoleDataUpdate(int32_t dwId) override;
    void OnRoleCoinDataInited() override { RefreshCoin(); }
    void OnRoleCoinChanged(uint8_t, int64_t) override { RefreshCoin(); }
    void OnStallListChanged() override { RefreshCurrentTab(); }
    void OnStallStateChanged() override { RefreshCurrentTab(); }
    void OnStallItemChanged(GameStallGrid::GridType gt, int32_t, int64_t oldItemId, int64_t newItemId) override;

    Ref<RoleEquipItem> equipBag;
    Ref<Label> coin1, coin2, coin3, coin4, weightInfo;
    std::vector<Ref<GameBagOnlyShowWithSelectItem>> onShowSelectItems;
    std::shared_ptr<GameItemGrid> selectedGrid;
    int64_t selectedSerial = 0;
};

}  // namespace tyrsk
