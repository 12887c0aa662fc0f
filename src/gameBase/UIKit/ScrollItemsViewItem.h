#pragma once

#include <memory>

#include "Zevrin.CoreModule/Any.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class ScrollItemsView;

/// The T that a list's item is or points to (by plain or shared pointer); null for anything else.
template <class T>
const T* ItemAs(const Any& item) {
    if (const auto* value = item.TryAs<const T*>()) return *value;
    if (const auto* value = item.TryAs<T*>()) return *value;
    if (const auto* value = item.TryAs<std::shared_ptr<T>>()) return value->get();
    if (const auto* value = item.TryAs<std::shared_ptr<const T>>()) return value->get();
    return item.TryAs<T>();
}

/// A row or a cell of a list. It is reused for other items as the list scrolls, so OnItemSourceChanged sets all that
/// it shows:
///
///     void ServItem::OnItemSourceChanged() { servName->SetText(Item<ServItemData>()->name); }
class ScrollItemsViewItem : public Component {
public:
    const Any& ItemSource() const { return itemSource_; }
    /// See ItemAs. To share a record, use `ItemSource().As<std::shared_ptr<T>>()`.
    template <class T>
    const T* Item() const {
        return ItemAs<T>(itemSource_);
    }
    /// -1 until the row is first bound.
    int ItemIndex() const { return itemIndex_; }

    /// The nearest T around the row, such as its window.
    template <class T>
    T* Enclosing() const {
        return GetNode()->FindInParents<T>();
    }
    ScrollItemsView* List() const;
    /// Makes this row's item the list's selected one: `onClick="Select"`.
    void Select();

    void BindingData(int itemIndex, Any itemSource, bool isSelected);
    void OnSelectedChanged(bool isSelected);

    virtual void OnItemSourceChanged() {}
    virtual void ShowSelect([[maybe_unused]] bool isSelected) {}

    /// Optional. Shown or hidden by the list's selection, before the two functions above run.
    Ref<Node> selectMark;

private:
    Any itemSource_;
    int itemIndex_ = -1;
};

}  // namespace tyrsk
