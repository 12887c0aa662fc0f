#pragma once

#include <vector>

#include "gameBase/UIKit/SelectableShow.h"

namespace tyrsk {

/// One tab. A click selects the tab only if its node is a direct child of the TabView.
class TabItem : public SelectableImage, public ClickHandler {
public:
    void ShowTabBody(bool isShow);
    Node* GetAttachBody() const { return attachBody.Get(); }

    void OnPointerClick(const PointerEvent&) override;

    bool interactable = true;
    /// Optional. The page that is visible while the tab is selected.
    Ref<Node> attachBody;
};

/// A strip of tabs: `<Tabs>` or `<SideTabs>`. At most one tab is selected, and its page is visible. The tabs are all
/// TabItems below this node, active or not, at the time when it is created.
class TabView : public Component {
public:
    using SelectChangedEvent = Event<TabView*>;

    TabItem* SelectedItem() const { return selectedItem.Get(); }
    /// Null selects no tab.
    void SetSelectedItem(TabItem* item);
    /// Returns -1 when no tab is selected.
    int SelectedIndex() const;
    /// An index without a tab selects no tab.
    void SetSelectedIndex(int index) { SetSelectedItem(GetTabItem(index)); }

    int TabCount() { return int(Tabs().size()); }
    /// Returns null for an index without a tab.
    TabItem* GetTabItem(int index);

    /// Fires after every selection, even of the same tab or of none. A handler in a layout takes the TabView or no
    /// argument.
    SelectChangedEvent OnSelectedChanged;
    /// The tab that is selected in OnStart, unless code has already selected one.
    int defaultSelectIndex = 0;

private:
    void OnCreate() override { Tabs(); }
    void OnStart() override;
    const std::vector<Ref<TabItem>>& Tabs();

    std::vector<Ref<TabItem>> tabItemList;
    bool gathered = false;
    Ref<TabItem> selectedItem;
};

}  // namespace tyrsk
