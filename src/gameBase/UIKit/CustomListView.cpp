/*
 * Stacks items of differing length along the scroll axis. ResetItemsBound first gives the template
 * the list's cross size, then asks GetItemSpace for each length and advances a corner by it.
 */
#include "gameBase/UIKit/CustomListView.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(CustomListView, ScrollItemsView) {
    FIELD(spacing);
}

void CustomListView::SetItemsSizeFitter(const Tracked* owner, SizeFitter fitter) {
    fitterOwner = Owner(owner);
    itemSizeFitter = std::move(fitter);
}

float CustomListView::GetItemSpace(const Any& itemSource) {
    // Once the owner is gone the fitter is skipped, and the template's own length is used.
    if (itemSizeFitter && !fitterOwner.IsGone()) return itemSizeFitter(*this, itemSource);
    if (!itemTemplate) return 0;
    return IsDirectionVertical() ? itemTemplate->PreferredHeight(FitWidth()) : itemTemplate->PreferredWidth();
}

Vec2 CustomListView::ResetItemsBound(std::span<Rect> itemsBound) {
    Vec2 contentSize = ViewportSize();
    if (!itemTemplate) return contentSize;
    Vec2 size = glm::max(Vec2(FitWidth(), FitHeight()), Vec2(0));
    IsDirectionVertical() ? itemTemplate->SetWidth(size.x) : itemTemplate->SetHeight(size.y);
    // The template must be laid out at its new size before any item is measured with it.
    itemTemplate->LayOutNow();

    const int axis = Axis();
    const int count = int(itemsBound.size());
    Vec2 corner{padding.left, padding.bottom};
    for (int placed = 0; placed < count; ++placed) {
        // In descending order the last item is placed first, at the origin. With 3 items the order
        // is 2, 1, 0.
        const int index = IsDescending() ? count - 1 - placed : placed;
        if (placed > 0) corner[axis] += spacing;
        size[axis] = GetItemSpace(GetItemSource(index));
        itemsBound[index] = {corner.x, corner.y, size.x, size.y};
        corner[axis] += size[axis];
    }
    // `corner` already includes the near padding, so an empty list is as long as both paddings
    // together.
    contentSize[axis] = corner[axis] + Vec2(padding.right, padding.top)[axis];
    return contentSize;
}

}  // namespace tyrsk
