#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameCore/items/picker/ItemCard.h"
#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

/// An entry of the item picker.
class ItemSelectViewItem : public ItemCard {
    DECLARED(ItemSelectViewItem);

    static constexpr int kNoneIcon = 1, kBuyIcon = 2;

    void OnItemSourceChanged() override {
        const auto grid = ItemGrid();
        selectShow->SetActive(grid && Enclosing<ItemSelectView>()->IsSelected(*grid));
        detailsButton->SetActive(grid != nullptr);
        if (grid) return Show(*grid);

        const auto* marker = Item<ItemSelectView::Marker>();
        const bool buy = marker && *marker == ItemSelectView::Marker::Buy;
        itemIcon->SetIcon4(buy ? kBuyIcon : kNoneIcon, 0, 0, 0);
        nameText->SetText(buy ? "前去购买" : "空");
        itemCount->SetText("");
    }

    void OnClicked() {
        Select();
        Enclosing<ItemSelectView>()->OnEntryClicked(Any(ItemSource()));
    }
};

COMPONENT(ItemSelectViewItem, ItemCard) {
    HANDLER(OnClicked);
}

}  // namespace tyrsk
