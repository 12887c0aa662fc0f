#pragma once

#include <vector>

#include "gameBase/UIKit/SelectableShow.h"

namespace tyrsk {

/// One tab. A click selects it only when it is a direct child of its strip.
class TabItem : public SelectableImage, public ClickHandler {
public:
    void ShowTabBody(bool isShow);
    Node* GetAttachBody() const { return attachBody.Get(); }

    void OnPointerClick(const PointerEvent&) override;

    bool interactable = true;
    /// The tab's page; optional.
    Ref<Node> attachBody;
};

/// A strip of tabs, `<Tabs>` or `<SideTabs>`, of which one or none is selected and has its page shown. The tabs are
/// those beneath it, active or not, when it is created.
class TabView : public Component {
public:
    using SelectChangedEvent = Event<TabView*>;

    TabItem* SelectedItem() const { return selectedItem.Get(); }
    /// Null selects none.
    void SetSelectedItem(TabItem* item);
    /// -1 for none.
    int SelectedIndex() const;
    /// An index outside the strip selects none.
    void SetSelectedIndex(int index) { SetSelectedItem(GetTabItem(index)); }

    int TabCount() { return int(Tabs().size()); }
    /// Null outside the strip.
    TabItem* GetTabItem(int index);

    /// After every selection, also of the same tab or of none. A layout's handler takes the strip, or nothing.
    SelectChangedEvent OnSelectedChanged;
    /// Selected as the strip starts, unless code has selected a tab by then.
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
