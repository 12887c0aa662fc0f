#pragma once

#include <memory>

#include "Zevrin.CoreModule/Any.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class ScrollItemsView;

/// Returns the T that a list's item contains or points to (by plain or shared pointer). Null when the item has another
/// type.
template <class T>
const T* ItemAs(const Any& item) {
    if (const auto* value = item.TryAs<const T*>()) return *value;
    if (const auto* value = item.TryAs<T*>()) return *value;
    if (const auto* value = item.TryAs<std::shared_ptr<T>>()) return value->get();
    if (const auto* value = item.TryAs<std::shared_ptr<const T>>()) return value->get();
    return item.TryAs<T>();
}

/// A row or a cell of a list. It is reused for other items while the list scrolls, so OnItemSourceChanged must set
/// everything that the row shows:
///
///     void ServItem::OnItemSourceChanged() { servName->SetText(Item<ServItemData>()->name); }
class ScrollItemsViewItem : public Component {
public:
    const Any& ItemSource() const { return itemSource; }
    /// See ItemAs. To share a record, use `ItemSource().As<std::shared_ptr<T>>()`.
    template <class T>
    const T* Item() const {
        return ItemAs<T>(itemSource);
    }
    /// Returns -1 until the row shows its first item.
    int ItemIndex() const { return itemIndex; }

    /// Returns the nearest component T on this node or its parents, such as the row's window.
    template <class T>
    T* Enclosing() const {
        return GetNode()->FindInParents<T>();
    }
    ScrollItemsView* List() const;
    /// Selects this row's item in the list. For layouts: `onClick="Select"`.
    void Select();

    void BindingData(int itemIndex, Any itemSource, bool isSelected);
    void OnSelectedChanged(bool isSelected);

    virtual void OnItemSourceChanged() {}
    virtual void ShowSelect([[maybe_unused]] bool isSelected) {}

    /// Optional. Visible while the item is selected. Updated before the two functions above are called.
    Ref<Node> selectMark;

private:
    Any itemSource;
    int itemIndex = -1;
};

}  // namespace tyrsk
