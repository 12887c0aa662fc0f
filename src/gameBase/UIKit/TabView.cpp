#include "gameBase/UIKit/TabView.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(TabItem, SelectableImage) {
    FIELD(interactable);
    OPTIONAL(attachBody);
}

COMPONENT(TabView, Component) {
    FIELD(OnSelectedChanged, defaultSelectIndex);
    HANDLER(SetSelectedIndex);
}

void TabItem::ShowTabBody(bool isShow) {
    if (attachBody) attachBody->SetActive(isShow);
}

void TabItem::OnPointerClick(const PointerEvent&) {
    const Node* parent = GetNode()->Parent();
    TabView* strip = parent ? parent->Get<TabView>() : nullptr;
    if (interactable && strip) strip->SetSelectedItem(this);
}

const std::vector<Ref<TabItem>>& TabView::Tabs() {
    if (!std::exchange(gathered, true)) {
        for (TabItem* tab : GetNode()->AllInChildren<TabItem>(Inactive::Include)) tabItemList.emplace_back(tab);
    }
    return tabItemList;
}

void TabView::OnStart() {
    // A window may select a tab while it opens, which is before this OnStart. Keep that tab.
    SetSelectedItem(selectedItem ? selectedItem.Get() : GetTabItem(defaultSelectIndex));
}

TabItem* TabView::GetTabItem(int index) {
    return index >= 0 && index < TabCount() ? tabItemList[index].Get() : nullptr;
}

int TabView::SelectedIndex() const {
    if (!selectedItem) return -1;
    const auto found = std::ranges::find(tabItemList, selectedItem.Get(), &Ref<TabItem>::Get);
    return found == tabItemList.end() ? -1 : int(found - tabItemList.begin());
}

void TabView::SetSelectedItem(TabItem* item) {
    selectedItem = item;
    const Node* page = item ? item->GetAttachBody() : nullptr;
    for (int i = TabCount(); i-- > 0;) {
        TabItem* tab = GetTabItem(i);
        if (!tab) continue;
        tab->SetSelected(tab == item);
        tab->ShowTabBody(tab->GetAttachBody() == page);  // compares the pages, because tabs may share one
    }
    OnSelectedChanged(this);
}

}  // namespace tyrsk
