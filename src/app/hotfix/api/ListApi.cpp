#include "Zevrin.CoreModule/Guarded.h"
#include "app/hotfix/HotListRows.h"
#include "engine/script/Bind.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameCore/items/ItemCell.h"

namespace tyrsk {

// Indices of items start at 0, as in the list itself.
SCRIPT_CLASS(ScrollItemsView) {
    SCRIPT_PROPERTIES(ItemsCount);
    SCRIPT_METHODS(ClearItems, GetItemSource, RebindItemsControl);
    script.Property("SelectedIndex", &ScrollItemsView::SelectedIndex, &ScrollItemsView::SetSelectedIndex);
    script.Property("SelectedItem", [](ScrollItemsView& list) { return list.SelectedItem(); });
    script.Method("AddItem", [](ScrollItemsView& list, Any item) { list.AddItem(std::move(item)); });
    script.Method("SetItems", [](ScrollItemsView& list, std::vector<Any> items) { list.SetItems(items); });
    script.Method("SetItemBinding", [](ScrollItemsView& list, ScriptRef binding) {
        // Catches errors of the script, so that the list can finish the layout of its rows.
        list.itemBinding = {&list, [binding](Node* control, int index, const Any& item) {
                                Guarded("a list's binding", [&] { CallScript(binding, control, index, item); });
                            }};
    });
}

SCRIPT_CLASS(ScrollItemsViewItem) {
    SCRIPT_PROPERTIES(ItemSource, ItemIndex);
    // The handlers of a row use the item that it shows. These two kinds of rows also work without an item.
    script.HandlersNeed([](const ScrollItemsViewItem& row) {
        return row.ItemIndex() >= 0 || dynamic_cast<const ItemCell*>(&row) || dynamic_cast<const HotListRow*>(&row);
    });
}

SCRIPT_CLASS(HotSelectItem) {
    script.Method("SetClickEvent", [](HotSelectItem& row, ScriptRef callback) {
        row.SetClickEvent({&row, [callback](HotSelectItem* clicked) { CallScript(callback, clicked); }});
    });
    script.Method("SetHoldEvent", [](HotSelectItem& row, ScriptRef callback) {
        row.SetHoldEvent({&row, [callback](HotSelectItem* held) { CallScript(callback, held); }});
    });
}

}  // namespace tyrsk
