#pragma once

#include "engine/ui/PointerEvents.h"
#include "gameCore/items/HeldItem.h"
#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

class IconImage;
class SelectItemGridGroup;

/// A slot that the player fills through the item picker: `<SelectItemSlot>`.
class SelectItemGrid : public Component, public ClickHandler, public ItemSelectView::IFilterCallback {
public:
    /// A filter component on the slot's node or on a node below it. The picker offers only the items that pass all of
    /// the slot's filters.
    class IItemFilter {
    public:
        virtual bool MatchItem(const GameItemGrid& itemGrid) const = 0;

    protected:
        ~IItemFilter() = default;
    };

    /// The player cannot select an item for a slot whose node has a component with this interface. The slot does not
    /// call this OnSelectItem.
    class IItemSelectCallback {
    public:
        virtual bool OnSelectItem(const ItemSelectView::Slots* selectedItem,
                                  const ItemSelectView::Counts* selectedItemNum) = 0;

    protected:
        ~IItemSelectCallback() = default;
    };

    /// The slot that holds the chosen item now; null when the item has left the bag.
    std::shared_ptr<GameItemGrid> itemGrid() const { return chosen.Find(); }
    int32_t itemNum() const { return shownNum; }
    void SetItem(std::shared_ptr<GameItemGrid> grid, int32_t num);
    /// Returns false when the slot already belongs to another group.
    bool SetGroup(SelectItemGridGroup* newGroup);
    bool MatchItem(const GameItemGrid* grid) const;

    void OnPointerClick(const PointerEvent&) override;

    std::string GetShowTitle() override { return showSelectTitle; }
    bool Match(const std::shared_ptr<GameItemGrid>& grid) override;
    bool IsShowBuyItem() override { return buyFromShopId > 0; }
    void OnBuyItemClicked() override;
    bool IsShowNoneItem() override { return enableSelectNone; }
    bool CanSelectItem(const std::shared_ptr<GameItemGrid>&, int32_t) override;
    void OnSelectItem(const ItemSelectView::Slots* selectedItem,
                      const ItemSelectView::Counts* selectedItemNum) override;
    bool IsSupportSelectNum() override { return enableSelectNum; }
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }

    bool enableSelect = true;
    bool enableSelectNone = true;
    bool enableSelectNum = true;
    int32_t buyFromShopId = 0;
    std::string showSelectTitle = "请选择道具";

private:
    DECLARED(SelectItemGrid);

    void OnCreate() override;
    void RefreshUI();

    Ref<Label> itemCount, itemName;
    Ref<IconImage> itemIcon;
    Ref<SelectItemGridGroup> group;
    std::string defaultEmptyItemName;
    HeldItem chosen;
    int32_t shownNum = 0;
};

/// Accepts an item whose template has these values; -1 accepts any value.
class SelectItemGridDefaultFilter : public Component, public SelectItemGrid::IItemFilter {
public:
    bool MatchItem(const GameItemGrid& itemGrid) const override;

    int32_t filterItemTmplId = -1;
    int32_t filterType = -1;
    int32_t filterEquipPosition = -1;
    int32_t filterTypeEx = -1;
    int32_t filterSpecialFunction = -1;
    int32_t filterSpecialFunctionValue1 = -1;
    int32_t filterForgingItemType = -1;
};

/// A group of the slots below this node. A slot does not offer an item that another slot of the group holds.
class SelectItemGridGroup : public Component {
public:
    std::vector<Ref<SelectItemGrid>> selectItemGrids;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
