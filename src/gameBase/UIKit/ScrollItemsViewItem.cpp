/*
 * Stores the item a row shows and passes the row's selection back to its list. BindingData keeps
 * the index that Select later hands to SetSelectedIndex.
 */
#include "gameBase/UIKit/ScrollItemsViewItem.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/ScrollItemsView.h"

namespace tyrsk {

COMPONENT(ScrollItemsViewItem, Component) {
    OPTIONAL(selectMark);
    HANDLER(Select);
}

ScrollItemsView* ScrollItemsViewItem::List() const {
    return Enclosing<ScrollItemsView>();
}

void ScrollItemsViewItem::Select() {
    // A row outside any list ignores the call.
    if (ScrollItemsView* list = List()) list->SetSelectedIndex(itemIndex);
}

void ScrollItemsViewItem::BindingData(int itemIndex, Any itemSource, bool isSelected) {
    this->itemIndex = itemIndex;
    this->itemSource = std::move(itemSource);
    if (selectMark) selectMark->SetActive(isSelected);
    // Runs after the index and item are stored, so an override can read both.
    OnItemSourceChanged();
    ShowSelect(isSelected);
}

void ScrollItemsViewItem::OnSelectedChanged(bool isSelected) {
    if (selectMark) selectMark->SetActive(isSelected);
    ShowSelect(isSelected);
}

}  // namespace tyrsk
