#pragma once

#include <optional>
#include <ranges>
#include <span>
#include <type_traits>
#include <vector>

#include "engine/ui/Box.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace engine {
class ScrollView;
}

namespace tyrsk {

/// An item of a list, and its identity, such as a role's id. The identity stays the same when the item's data changes.
/// A row that changes to another identity ignores presses for a moment. Records in a list must have a function
/// `Identity()`; any other item is its own identity.
struct ListItem {
    template <class T>
    ListItem(T item) : source(item), identity(source) {
        if constexpr (requires { item.Identity(); }) {
            identity = item.Identity();
        } else if constexpr (requires { item.get()->Identity(); }) {
            if (item) identity = item->Identity();
        } else {
            static_assert(
                !std::is_aggregate_v<T> && !requires { item.get(); }, "a record in a list needs Identity()");
        }
    }

    Any source;
    Any identity;
};

/// A list that creates controls only for the visible items, and reuses them while it scrolls: `<List>` and
/// `<ItemGrid>`. It is the content of a scroll view. Without a mask around the list, all items count as visible.
///
/// Changes take effect in the late update of the same frame. To show an item, its control has a ScrollItemsViewItem, or
/// the list has an `itemBinding`, or both.
class ScrollItemsView : public Component {
public:
    enum class Direction { TopToBottom, BottomToTop, LeftToRight, RightToLeft };

    // Items

    /// Replaces all items with copies of the elements of `items`. Keeps the controls, and the selected index if it
    /// still exists.
    template <std::ranges::range Items>
    void SetItems(const Items& items) {
        Replace(ToItems(items));
    }
    /// Clears the list when `items` is null.
    template <std::ranges::range Items>
    void SetItems(const Items* items) {
        items ? SetItems(*items) : ClearItems();
    }
    /// Call this after requesting the items from a server. It hides `emptyHint` until the items change.
    void ExpectItems() {
        isExpecting = true;
        RefreshItemsLayout();
    }
    template <std::ranges::range Items>
    void AddItems(const Items& items, bool bReverseInsert = false) {
        Append(ToItems(items), bReverseInsert);
    }
    void AddItem(ListItem item) { InsertItem(ItemsCount(), std::move(item)); }
    /// Inserting and deleting do not change the selected index. Both throw for an index outside the list.
    void InsertItem(int index, ListItem item);
    /// Ignores an index outside the list.
    void SetItem(int index, ListItem item, bool isRefreshItemsLayout = false);
    /// Deleting the selected item clears the selection.
    void DeleteItem(int index);
    /// Deletes the item that GetItemSourceIndex finds. Returns false when it finds none.
    bool DeleteItem(const Any& data);
    /// `index` + `count` may be greater than the number of items.
    void DeleteItems(int index, int count);
    void DeleteAllItem();
    void ClearItems() { DeleteItems(0, ItemsCount()); }

    int ItemsCount() const { return int(items.size()); }
    Any GetItemSource(int index) const { return Has(index) ? items[index].source : Any(); }
    /// Returns the index of the last item that is the same object as `item` (Any::IsSame), or -1.
    int GetItemSourceIndex(const Any& item) const;

    // Controls. An item has none if it has never been visible, or if another item now uses its control.

    Node* GetItemControl(int index) const;
    /// Returns the control of the first item that equals `item`.
    Node* GetItemControlByItemSource(const Any& item) const;
    template <class T>
    T* GetItemControl(int index) const {
        return ComponentOf<T>(GetItemControl(index));
    }
    template <class T>
    T* GetItemControlByItemSource(const Any& item) const {
        return ComponentOf<T>(GetItemControlByItemSource(item));
    }
    /// The template is used for copying and measuring. It is never visible, and its components get no OnCreate.
    Box* GetItemTemplate() const { return itemTemplate.Get(); }

    /// Updates the item's control, if it has one. Returns false for an index outside the list.
    bool TryRebindItem(int itemIndex, bool isRefreshItemsLayout = false);
    void RebindItemsControl();
    /// Hides the children that show no item. The list reuses them before it creates new controls.
    void CollectFreeItemControl();

    // Selection. The list does not select an item by itself when it is clicked; see ScrollItemsViewItem::Select.

    /// Returns -1 when no item is selected.
    int SelectedIndex() const { return selectedIndex; }
    void SetSelectedIndex(int index);
    Any SelectedItem() const { return GetItemSource(selectedIndex); }
    /// Returns null when no item is selected or the item is no T. See ItemAs.
    template <class T>
    const T* SelectedItem() const {
        return Has(selectedIndex) ? ItemAs<T>(items[selectedIndex].source) : nullptr;
    }

    // Layout and scrolling

    void RefreshItemsLayout() { bItemsLayoutDirty = true; }
    /// Also discards the positions of all items. The list calls this when its viewport is resized.
    void ResetRefreshItemsLayout();
    /// Returns the size of the whole content after the last layout.
    Vec2 ViewSize() const { return viewSize; }
    float ViewWidth() const { return viewSize.x; }
    float ViewHeight() const { return viewSize.y; }
    /// The size of the viewport without the padding.
    float FitWidth() const { return ViewportSize().x - padding.Total().x; }
    float FitHeight() const { return ViewportSize().y - padding.Total().y; }
    bool IsDirectionVertical() const { return !IsDirectionHorizontal(); }
    bool IsDirectionHorizontal() const {
        return direction == Direction::LeftToRight || direction == Direction::RightToLeft;
    }

    /// Null when the list is not in a ScrollView.
    ScrollView* ScrollRect() const;
    /// (0, 0) is the left bottom end and (1, 1) the right top end. Takes effect after the layout of this frame.
    void SetScrollPosition(Vec2 position) { needSetScrollPosition = position; }
    Vec2 GetScrollPosition() const;
    /// False disables scrolling along an axis. True does not enable it if the scroll view has disabled it.
    void EnableScroll(bool horizontal, bool vertical);

    /// Called when a control must show an item: `list->itemBinding = {this, [this](Node* control, int index, const Any&
    /// item) { ... }};`
    Callback<Node*, int, const Any&> itemBinding;
    /// Called after every SetSelectedIndex, even if the index has not changed.
    Callback<int> OnSelectIndexChanged;
    Callback<Vec2> onScrollValueChanged;
    /// Like OnSelectIndexChanged, for handlers in layouts.
    Event<int> onSelect;

    Ref<Box> itemTemplate;
    Insets padding;
    Direction direction = Direction::TopToBottom;
    int initCapacity = 0;
    /// Optional. Visible while the list is empty and does not wait for items (ExpectItems).
    Ref<Node> emptyHint;

protected:
    void OnCreate() override;

    /// Sets the rectangle of each item, relative to the bottom left corner of the content, and returns the size of the
    /// content. The items must follow one another in the list's direction. An item whose rectangle is left at zero is
    /// not shown.
    virtual Vec2 ResetItemsBound(std::span<Rect> itemsBound) = 0;

    /// Returns the axis of the list's direction: 0 for x, 1 for y.
    int Axis() const { return IsDirectionVertical() ? 1 : 0; }
    /// Returns whether the first item has the highest coordinate.
    bool IsDescending() const { return direction == Direction::TopToBottom || direction == Direction::RightToLeft; }
    Vec2 ViewportSize() const;

private:
    static constexpr int kFree = -1;
    /// A control and the item that it shows. There are only as many slots as controls, so the length of the list does
    /// not slow down scrolling.
    struct Slot {
        Ref<Box> control;
        int index = kFree;
        bool shifted = false;  // the item's index has changed since it was bound
        Any identity{};        // the identity of the last bound item
    };
    struct Run {
        int begin, end;
    };

    template <class Items>
    static std::vector<ListItem> ToItems(const Items& items) {
        std::vector<ListItem> result;
        for (const auto& item : items) result.emplace_back(item);
        return result;
    }
    template <class T>
    static T* ComponentOf(Node* control) {
        return control ? control->Get<T>() : nullptr;
    }
    bool Has(int index) const { return index >= 0 && index < ItemsCount(); }
    void Replace(std::vector<ListItem> items);
    void Append(std::vector<ListItem> items, bool reversed);
    void Remove(int index, int count);
    void Bind(int index);
    ScrollItemsViewItem* RowOf(int index) const { return GetItemControl<ScrollItemsViewItem>(index); }

    // Defined in ScrollItemsViewLayout.cpp
    void AdoptChildren();
    void OnLateUpdate() override;
    void OnScrolled(Vec2 position);
    void LayOut();
    Run VisibleRun() const;
    void ShowVisible();
    Slot* TakeSlot(Run run);
    void Place(const Slot& slot);

    std::vector<ListItem> items;
    /// The rectangles of the items after the last layout.
    std::vector<Rect> itemsBound;
    std::vector<Slot> slots;
    Ref<Box> box;
    Ref<Box> viewport;
    Ref<ScrollView> scrollRect;
    Vec2 viewSize{0};
    std::optional<Vec2> needSetScrollPosition;
    int selectedIndex = -1;
    bool bItemsLayoutDirty = true;
    bool isExpecting = false;
};

}  // namespace tyrsk
