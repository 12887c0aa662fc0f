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

/// Shows the slot's item with its quality, strengthen level and corner mark. Hides the icon for a null or empty slot.
void ShowItemIcon(IconImage& icon, const GameItemGrid* slot);

/// A cell of a list whose items are `std::shared_ptr<GameItemGrid>`: `<ItemSlot component="MyCell"/>`. Subclasses
/// handle the clicks.
class ItemCell : public ScrollItemsViewItem, public ClickHandler {
public:
    using Slot = std::shared_ptr<GameItemGrid>;

    /// Returns null when the list's item has another type.
    Slot Grid() const { return ItemSource().AsOr<Slot>(); }
    virtual void RefreshUI();
    /// Hides a count below 2.
    void SetItemNumShow(int32_t num);
    void ShowSelect(bool isSelected) override;

protected:
    /// `slot` may be empty, but not null.
    virtual void OnClicked(const Slot& /*slot*/, bool /*isDoubleClick*/) {}
    const Box* Frame() const;

private:
    DECLARED(ItemCell);

    void OnItemSourceChanged() override { RefreshUI(); }
    void OnPointerClick(const PointerEvent& event) override;
    bool AllowsQuickRepeat() const override { return true; }

    Ref<IconImage> itemIcon;
    Ref<Label> itemNum;
    Ref<StateImage> itemCorner;
    Ref<Node> selectShow;
};

}  // namespace tyrsk
