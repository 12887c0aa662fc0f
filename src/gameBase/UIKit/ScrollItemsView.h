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

/// An item of a list, and what a row with it stands for however its numbers change. A record names that by
/// `Identity()`, also where it is held by a shared pointer; anything else stands for itself.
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

/// A list that has controls only for the items in sight, and hands them on as it scrolls: `<List>` and `<ItemGrid>`.
/// It is the content of a scroll view. Without a mask around it, every item is in sight.
///
/// Changes to the items are laid out once, in the late update. A control shows its item through its
/// ScrollItemsViewItem, through `itemBinding`, or both.
class ScrollItemsView : public Component {
public:
    enum class Direction { TopToBottom, BottomToTop, LeftToRight, RightToLeft };

    // Items

    /// Takes any range, and copies its elements. The controls and the selected index stay, as far as the items reach.
    template <std::ranges::range Items>
    void SetItems(const Items& items) {
        Replace(ToItems(items));
    }
    /// Null empties the list.
    template <std::ranges::range Items>
    void SetItems(const Items* items) {
        items ? SetItems(*items) : ClearItems();
    }
    /// For whoever has asked a server for the items. Until their next change an empty list does not say that it is
    /// empty.
    void ExpectItems() {
        isExpecting_ = true;
        RefreshItemsLayout();
    }
    template <std::ranges::range Items>
    void AddItems(const Items& items, bool bReverseInsert = false) {
        Append(ToItems(items), bReverseInsert);
    }
    void AddItem(ListItem item) { InsertItem(ItemsCount(), std::move(item)); }
    /// Neither inserting nor deleting moves the selected index. Both throw for an index outside the list.
    void InsertItem(int index, ListItem item);
    /// Ignores an index outside the list.
    void SetItem(int index, ListItem item, bool isRefreshItemsLayout = false);
    /// Deleting the selected item clears the selection.
    void DeleteItem(int index);
    /// False when GetItemSourceIndex does not find it.
    bool DeleteItem(const Any& data);
    /// `count` may reach beyond the end.
    void DeleteItems(int index, int count);
    void DeleteAllItem();
    void ClearItems() { DeleteItems(0, ItemsCount()); }

    int ItemsCount() const { return int(items_.size()); }
    /// Empty outside the list.
    Any GetItemSource(int index) const { return Has(index) ? items_[index].source : Any(); }
    /// The last item that is this very one (Any::IsSame), or -1.
    int GetItemSourceIndex(const Any& item) const;

    // Controls. An item that has never been in sight, or whose control has been handed on, has none.

    Node* GetItemControl(int index) const;
    /// That of the first item equal to this one.
    Node* GetItemControlByItemSource(const Any& item) const;
    template <class T>
    T* GetItemControl(int index) const {
        return ComponentOf<T>(GetItemControl(index));
    }
    template <class T>
    T* GetItemControlByItemSource(const Any& item) const {
        return ComponentOf<T>(GetItemControlByItemSource(item));
    }
    /// Never shown, and its components get no OnCreate; it serves for measuring.
    Box* GetItemTemplate() const { return itemTemplate.Get(); }

    /// Has the item's control, if any, show it anew. False outside the list.
    bool TryRebindItem(int itemIndex, bool isRefreshItemsLayout = false);
    void RebindItemsControl();
    /// Hides the children that show no item; they are used before new controls are made.
    void CollectFreeItemControl();

    // Selection. The list never selects by itself; see ScrollItemsViewItem::Select.

    /// -1 for none.
    int SelectedIndex() const { return selectedIndex_; }
    void SetSelectedIndex(int index);
    Any SelectedItem() const { return GetItemSource(selectedIndex_); }
    /// See ItemAs.
    template <class T>
    const T* SelectedItem() const {
        return Has(selectedIndex_) ? ItemAs<T>(items_[selectedIndex_].source) : nullptr;
    }

    // Layout and scrolling

    void RefreshItemsLayout() { bItemsLayoutDirty_ = true; }
    /// Also forgets the items' places. The list does this itself when its viewport is resized.
    void ResetRefreshItemsLayout();
    /// The size of the whole content, as last laid out.
    Vec2 ViewSize() const { return viewSize_; }
    float ViewWidth() const { return viewSize_.x; }
    float ViewHeight() const { return viewSize_.y; }
    /// The viewport less the padding.
    float FitWidth() const { return ViewportSize().x - padding.Total().x; }
    float FitHeight() const { return ViewportSize().y - padding.Total().y; }
    bool IsDirectionVertical() const { return !IsDirectionHorizontal(); }
    bool IsDirectionHorizontal() const {
        return direction == Direction::LeftToRight || direction == Direction::RightToLeft;
    }

    /// Null when the list is in none.
    ScrollView* ScrollRect() const;
    /// From 0 at the left or the bottom to 1 at the right or the top. Takes effect after this frame's layout.
    void SetScrollPosition(Vec2 position) { needSetScrollPosition_ = position; }
    Vec2 GetScrollPosition() const;
    /// Can only take an axis away.
    void EnableScroll(bool horizontal, bool vertical);

    /// On every bind: `list->itemBinding = {this, [this](Node* control, int index, const Any& item) { ... }};`
    Callback<Node*, int, const Any&> itemBinding;
    /// After every SetSelectedIndex, also of the same index.
    Callback<int> OnSelectIndexChanged;
    Callback<Vec2> onScrollValueChanged;
    /// The same as OnSelectIndexChanged, for a layout to wire.
    Event<int> onSelect;

    Ref<Box> itemTemplate;
    Insets padding;
    Direction direction = Direction::TopToBottom;
    int initCapacity = 0;
    /// Optional. Shown while there are no items, and none are expected.
    Ref<Node> emptyHint;

protected:
    void OnCreate() override;

    /// Gives each item its rectangle, from the content's bottom left, and returns the content's size. The items must
    /// follow one another in the list's direction. One that is left at the zero rectangle is not shown.
    virtual Vec2 ResetItemsBound(std::span<Rect> itemsBound) = 0;

    /// The axis along which the list runs: 0 is x, 1 is y.
    int Axis() const { return IsDirectionVertical() ? 1 : 0; }
    /// Whether the first item has the highest coordinate.
    bool IsDescending() const { return direction == Direction::TopToBottom || direction == Direction::RightToLeft; }
    Vec2 ViewportSize() const;

private:
    static constexpr int kFree = -1;
    /// Kept by control and not by item, so that scrolling costs the same however long the list is.
    struct Slot {
        Ref<Box> control;
        int index = kFree;
        bool shifted = false;  // its item has another index than when it was bound
        Any identity{};        // of the item that it was bound to last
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

    // ScrollItemsViewLayout.cpp
    void AdoptChildren();
    void OnLateUpdate() override;
    void OnScrolled(Vec2 position);
    void LayOut();
    Run VisibleRun() const;
    void ShowVisible();
    Slot* TakeSlot(Run run);
    void Place(const Slot& slot);

    std::vector<ListItem> items_;
    /// As of the last layout.
    std::vector<Rect> itemsBound_;
    std::vector<Slot> slots_;
    Ref<Box> box_;
    Ref<Box> viewport_;
    Ref<ScrollView> scrollRect_;
    Vec2 viewSize_{0};
    std::optional<Vec2> needSetScrollPosition_;
    int selectedIndex_ = -1;
    bool bItemsLayoutDirty_ = true;
    bool isExpecting_ = false;
};

}  // namespace tyrsk
