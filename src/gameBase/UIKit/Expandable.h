#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// An entry of a list that a click opens and shuts.
class ExpandableItem : public Component, public ClickHandler {
public:
    bool IsExpanded() const;
    /// Calls the callback also when nothing changes.
    void Expand(bool v);
    void SetCallback(Callback<ExpandableItem*, bool> cb) { resultCallback = std::move(cb); }
    Node* GetExpandItem() const { return expandItem.Get(); }

    void OnPointerClick(const PointerEvent& event) override;

    /// Shown while expanded.
    Ref<Node> expandItem;
    /// An arrow that points down; it is turned to the right while the entry is shut.
    Ref<Node> expandMark;

private:
    Callback<ExpandableItem*, bool> resultCallback;
};

/// The parent of ExpandableItems, of which the player can open one at a time.
class ExpandableContainer : public Component {
public:
    void OnItemExpanded(ExpandableItem* exccept);

    bool allowMultiExpand = false;
};

}  // namespace tyrsk
