#pragma once

#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CustomGridView;
class GameWareTabCtr;

/// The view event that offers a double-clicked slot of the bag to the open windows.
inline constexpr const char* kBagItemDoubleClicked = "BagItemDoubleClicked";

/// A window for one of the player's containers: a grid of ItemCells, the category tabs and the number of used slots.
class ItemContainerView : public GameView, public ItemRegion::ItemListener {
public:
    /// Shows the items of the category `itemType`, a BagItemTabType. 0 shows every slot.
    virtual void RefreshUI(int32_t itemType = 0);
    void RefreshCurrentTab() { RefreshUI(currentTabType); }
    void OnClickTab(int32_t itemType);
    /// Redraws the cell of the slot `index`, if the current tab lists it.
    void RefreshItem(int32_t index);
    void RefreshSizeInfo();

protected:
    /// `sizeFormat` receives the number of used slots and the number of all slots.
    ItemContainerView(int32_t container, const char* sizeFormat) : container(container), sizeFormat(sizeFormat) {}

    void ShowFirstTab();
    void RequestSort();

    void OnClosed() override;
    void OnItemsDataInited() override { RefreshCurrentTab(); }
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t itemPos) override;

    Ref<CustomGridView> mItemGrids;

private:
    DECLARED(ItemContainerView);

    const int32_t container;
    const char* const sizeFormat;
    Ref<GameWareTabCtr> tabCtr;
    Ref<Label> sizeInfo;
    int32_t currentTabType = 0;
};

}  // namespace tyrsk
