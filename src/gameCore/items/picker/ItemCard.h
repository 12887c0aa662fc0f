#pragma once

#include <memory>

#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace engine {
class Label;
}

namespace tyrsk {

class GameItemGrid;
class IconImage;

/// A list row for one slot of the bag, with the item's icon, name and count: `<ItemCard>`.
class ItemCard : public ScrollItemsViewItem {
public:
    /// Returns null when the row shows something else, or when its slot is empty now.
    std::shared_ptr<GameItemGrid> ItemGrid() const;
    void ShowItemPopup();

protected:
    void Show(const GameItemGrid& grid);

    Ref<IconImage> itemIcon;
    Ref<Label> nameText, itemCount;
    Ref<Node> selectShow;
    Ref<Node> detailsButton;

private:
    DECLARED(ItemCard);
};

}  // namespace tyrsk
