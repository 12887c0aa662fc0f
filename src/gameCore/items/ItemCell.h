#pragma once

#include <memory>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace engine {
class Box;
class Label;
}  // namespace engine

namespace tyrsk {

class GameItemGrid;
class IconImage;
class StateImage;

/// Shows the slot's item with its quality, strengthen level and corner mark; for a null or empty slot, nothing.
void ShowItemIcon(IconImage& icon, const GameItemGrid* slot);

/// A cell of a list whose items are `std::shared_ptr<GameItemGrid>`: `<ItemSlot component="MyCell"/>`. A subclass says
/// what a click does.
class ItemCell : public ScrollItemsViewItem, public ClickHandler {
public:
    using Slot = std::shared_ptr<GameItemGrid>;

    /// Null when the list's item is something else.
    Slot Grid() const { return ItemSource().AsOr<Slot>(); }
    virtual void RefreshUI();
    /// A count below 2 is not shown.
    void SetItemNumShow(int32_t num);
    void ShowSelect(bool isSelected) override;

protected:
    /// The slot may be empty.
    virtual void OnClicked(const Slot& /*slot*/, bool /*isDoubleClick*/) {}
    const Box* Frame() const;

private:
    DECLARED(ItemCell);

    void OnItemSourceChanged() override { RefreshUI(); }
    void OnPointerClick(const PointerEvent& event) override;
    bool TakesQuickOrders() const override { return true; }

    Ref<IconImage> itemIcon;
    Ref<Label> itemNum;
    Ref<StateImage> itemCorner;
    Ref<Node> selectShow;
};

}  // namespace tyrsk
