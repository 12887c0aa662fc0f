#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// An entry of a list that expands and collapses when it is clicked.
class ExpandableItem : public Component, public ClickHandler {
public:
    bool IsExpanded() const;
    /// Calls the callback even when nothing changes.
    void Expand(bool v);
    void SetCallback(Callback<ExpandableItem*, bool> cb) { resultCallback = std::move(cb); }
    Node* GetExpandItem() const { return expandItem.Get(); }

    void OnPointerClick(const PointerEvent& event) override;

    /// Visible only while the entry is expanded.
    Ref<Node> expandItem;
    /// An arrow that points down. It is turned to the right while the entry is collapsed.
    Ref<Node> expandMark;

private:
    Callback<ExpandableItem*, bool> resultCallback;
};

/// The parent of ExpandableItems. Expanding one item collapses the others, unless `allowMultiExpand` is true.
class ExpandableContainer : public Component {
public:
    void OnItemExpanded(ExpandableItem* exccept);

    bool allowMultiExpand = false;
};

}  // namespace tyrsk
