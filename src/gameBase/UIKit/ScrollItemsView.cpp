// The items, their binding and the selection of ScrollItemsView. Layout and scrolling are in ScrollItemsViewLayout.cpp.

#include "gameBase/UIKit/ScrollItemsView.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerRouter.h"

namespace tyrsk {

using ListDirection = ScrollItemsView::Direction;
ENUM_NAMES(ListDirection, TopToBottom, BottomToTop, LeftToRight, RightToLeft)

namespace {

// `last` is inclusive. Insertion passes ItemsCount(), since adding at the end is allowed, while
// deleting a single item passes one less.
void RequireIndex(int index, int last) {
    if (index < 0 || index > last) throw ArgumentOutOfRangeError(Format("a list has no place {0}", index));
}

}  // namespace

COMPONENT(ScrollItemsView, Component) {
    FIELD(padding, direction, initCapacity, onSelect);
    OPTIONAL(itemTemplate, emptyHint);
}

void ScrollItemsView::Replace(std::vector<ListItem> items) {
    isExpecting = false;
    const int count = int(items.size());
    // Going from 10 items to 7 first deletes the last 3, which frees their rows and clears a
    // selection among them. The remaining rows stay and are bound to the new data below.
    if (count < ItemsCount()) DeleteItems(count, ItemsCount() - count);
    this->items = std::move(items);
    RebindItemsControl();
    RefreshItemsLayout();
}

void ScrollItemsView::Append(std::vector<ListItem> items, bool reversed) {
    // Reverses only the new items, not the list they are added to.
    if (reversed) std::ranges::reverse(items);
    this->items.insert(this->items.end(), std::move_iterator(items.begin()), std::move_iterator(items.end()));
    RefreshItemsLayout();
}

void ScrollItemsView::InsertItem(int index, ListItem item) {
    RequireIndex(index, ItemsCount());
    items.insert(items.begin() + index, std::move(item));
    for (Slot& slot : slots) {
        if (slot.index < index) continue;
        ++slot.index;
        // The row still carries its old index. Bind gives it the new one and clears the mark.
        slot.shifted = true;
    }
    RefreshItemsLayout();
}

void ScrollItemsView::SetItem(int index, ListItem item, bool isRefreshItemsLayout) {
    // An index outside the list is ignored here, while InsertItem throws.
    if (!Has(index)) return;
    items[index] = std::move(item);
    TryRebindItem(index, isRefreshItemsLayout);
}

void ScrollItemsView::DeleteItem(int index) {
    RequireIndex(index, ItemsCount() - 1);
    DeleteItems(index, 1);
}

bool ScrollItemsView::DeleteItem(const Any& data) {
    const int index = GetItemSourceIndex(data);
    if (index >= 0) DeleteItem(index);
    return index >= 0;
}

void ScrollItemsView::DeleteItems(int index, int count) {
    RequireIndex(index, ItemsCount());
    // The selection is cleared while the items still exist, so the old row can be told.
    // Subtracting instead of adding `index + count` avoids an overflow when `count` is very large.
    if (selectedIndex >= index && selectedIndex - index < count) SetSelectedIndex(-1);
    // Limit `count` only now, because a selection handler may have changed the list.
    Remove(index, std::min(count, ItemsCount() - index));
}

void ScrollItemsView::DeleteAllItem() {
    if (selectedIndex >= 0) SetSelectedIndex(-1);
    Remove(0, ItemsCount());
}

void ScrollItemsView::Remove(int index, int count) {
    isExpecting = false;
    // Requested even when nothing is removed.
    RefreshItemsLayout();
    if (count <= 0) return;
    items.erase(items.begin() + index, items.begin() + index + count);
    for (Slot& slot : slots) {
        if (slot.index < index) continue;
        // Removing 2 items at index 3 frees the row of item 4, and the row of item 6 becomes that
        // of item 4.
        slot.index = slot.index < index + count ? kFree : slot.index - count;
        slot.shifted = slot.index != kFree;
    }
    // Rows are hidden only after all slots have their new indices. Counting by index still works
    // if hiding a row makes `slots` grow.
    for (size_t i = 0; i < slots.size(); ++i) {
        if (slots[i].index == kFree && slots[i].control) slots[i].control->SetActive(false);
    }
}

int ScrollItemsView::GetItemSourceIndex(const Any& item) const {
    // Searches from the end, so among duplicates the last one is found, and DeleteItem removes
    // that one.
    int index = ItemsCount() - 1;
    while (index >= 0 && !items[index].source.IsSame(item)) --index;
    return index;
}

Node* ScrollItemsView::GetItemControl(int index) const {
    if (!Has(index)) return nullptr;
    const auto slot = std::ranges::find(slots, index, &Slot::index);
    return slot != slots.end() && slot->control ? slot->control->GetNode() : nullptr;
}

Node* ScrollItemsView::GetItemControlByItemSource(const Any& item) const {
    if (!item.HasValue()) return nullptr;
    // Unlike GetItemSourceIndex this finds the first match. Without a match the index equals the
    // item count, for which there is no row.
    return GetItemControl(int(std::ranges::find(items, item, &ListItem::source) - items.begin()));
}

// True means that the item exists, not that it has a row at the moment.
bool ScrollItemsView::TryRebindItem(int itemIndex, bool isRefreshItemsLayout) {
    if (!Has(itemIndex)) return false;
    Bind(itemIndex);
    if (isRefreshItemsLayout) RefreshItemsLayout();
    return true;
}

void ScrollItemsView::RebindItemsControl() {
    // The indices are collected first, because binding runs row code that may change `slots`.
    std::vector<int> indices;
    for (const Slot& slot : slots) indices.push_back(slot.index);
    std::ranges::sort(indices, std::greater());
    for (const int index : indices) Bind(index);
}

void ScrollItemsView::Bind(int index) {
    Node* control = GetItemControl(index);
    if (!control) return;
    const auto [item, identity] = items[index];  // a copy, because the row may change the list
    Slot& slot = *std::ranges::find(slots, index, &Slot::index);
    slot.shifted = false;
    // The router is told only when the row now shows a different item, not when the same item is
    // bound again.
    if (std::exchange(slot.identity, identity) != identity) PointerRouter::Instance().MarkNew(control);
    if (auto* button = control->Get<Button>()) button->isRow = true;
    control->SetName(std::to_string(index));
    // The row's own binding runs before itemBinding, so the callback can override what the row has
    // set. `slot` is not used from here on, as this code may change `slots`.
    if (auto* row = control->Get<ScrollItemsViewItem>()) row->BindingData(index, item, index == selectedIndex);
    itemBinding(control, index, item);
}

void ScrollItemsView::CollectFreeItemControl() {
    const auto controlNode = [](const Slot& slot) { return slot.control ? slot.control->GetNode() : nullptr; };
    for (Node* child : GetNode()->Children()) {
        Box* box = Box::Of(child);
        // The test of `box` matters when no template is set: a child without a box would otherwise
        // equal the null template and be skipped.
        if (box == itemTemplate.Get() && box) continue;
        const auto slot = std::ranges::find(slots, child, controlNode);
        if (slot != slots.end() && slot->index != kFree) continue;
        // A box that no slot knows yet is adopted as a row for reuse. A child without a box is
        // only hidden.
        if (slot == slots.end() && box) slots.push_back({box});
        child->SetActive(false);
    }
}

void ScrollItemsView::SetSelectedIndex(int index) {
    // selectedIndex changes before anyone is notified, so handlers already read the new value.
    // Selecting the same index again still sends all the notifications.
    if (ScrollItemsViewItem* row = RowOf(std::exchange(selectedIndex, index))) row->OnSelectedChanged(false);
    if (ScrollItemsViewItem* row = RowOf(index)) row->OnSelectedChanged(true);
    OnSelectIndexChanged(index);
    onSelect(index);
}

}  // namespace tyrsk
