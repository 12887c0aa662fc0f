/*
 * Opens and closes list entries on a click and lets the parent container close the siblings. A
 * click toggles the item through Expand and tells the container only when it opened. Calling
 * Expand directly leaves the siblings as they are.
 */
#include "gameBase/UIKit/Expandable.h"

#include "engine/scene/Declare.h"

namespace tyrsk {
namespace {

constexpr float kShutMarkDegrees = 90;

}  // namespace

COMPONENT(ExpandableItem, Component) {
    OPTIONAL(expandItem, expandMark);
}

bool ExpandableItem::IsExpanded() const {
    // The state is not stored separately: the active flag of expandItem is the state.
    return expandItem && expandItem->IsActive();
}

void ExpandableItem::Expand(bool v) {
    if (expandItem) expandItem->SetActive(v);
    // Reads the real state instead of `v`, so without an expandItem the mark stays in the
    // collapsed position.
    if (expandMark) expandMark->SetLocalRotation(Euler(0, 0, IsExpanded() ? 0 : kShutMarkDegrees));
    resultCallback(this, v);
}

void ExpandableItem::OnPointerClick(const PointerEvent&) {
    const bool opening = !IsExpanded();
    Expand(opening);
    if (!opening) return;
    if (auto* container = GetNode()->FindInParents<ExpandableContainer>()) container->OnItemExpanded(this);
}

COMPONENT(ExpandableContainer, Component) {
    FIELD(allowMultiExpand);
}

void ExpandableContainer::OnItemExpanded(ExpandableItem* exccept) {
    if (allowMultiExpand) return;
    for (int i = GetNode()->ChildCount() - 1; i >= 0; --i) {
        // Only direct children are considered, not items nested deeper.
        ExpandableItem* item = GetNode()->Child(i)->Get<ExpandableItem>();
        if (item && item != exccept) item->Expand(false);
    }
}

}  // namespace tyrsk
