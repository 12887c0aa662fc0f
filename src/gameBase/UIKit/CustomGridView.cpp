/*
 * Computes the rectangles of a grid's items and the size of the scrolled content. Items fill one
 * group (a row, or a column in a horizontal grid) before the next begins, and groups follow each
 * other along the scroll axis.
 */
#include "gameBase/UIKit/CustomGridView.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(CustomGridView, ScrollItemsView) {
    FIELD(spacing, groupNum, autoFill, groupSize);
}

Vec2 CustomGridView::CellSize() const {
    if (!autoFill) {
        const float width = itemTemplate->PreferredWidth();
        return {width, itemTemplate->PreferredHeight(width)};
    }
    // Three cells in a width of 320 with a spacing of 10 get (320 - 20) / 3 = 100 each. The value
    // along the scroll axis is replaced by groupSize below.
    Vec2 cell = (Vec2(FitWidth(), FitHeight()) - float(groupNum - 1) * spacing) / float(groupNum);
    cell[Axis()] = groupSize;
    return glm::max(cell, Vec2(0));
}

Vec2 CustomGridView::ResetItemsBound(std::span<Rect> itemsBound) {
    Vec2 contentSize = ViewportSize();
    // CellSize relies on this check: it divides by groupNum and, without autoFill, uses the
    // template.
    if (groupNum < 1 || (!autoFill && !itemTemplate)) return contentSize;

    const int count = int(itemsBound.size());
    // Rounds up: 7 items in groups of 3 need 6 / 3 + 1 = 3 groups. Zero items need their own case,
    // since -1 / 3 + 1 would give 1.
    const int groups = count == 0 ? 0 : (count - 1) / groupNum + 1;
    const Vec2 cell = CellSize();
    const Vec2 step = cell + spacing;
    for (int index = 0; index < count; ++index) {
        const auto group = float(IsDescending() ? groups - 1 - index / groupNum : index / groupNum);
        const auto place = float(index % groupNum);
        const Vec2 corner = IsDirectionVertical() ? Vec2(padding.left + place * step.x, padding.bottom + group * step.y)
                                                  : Vec2(padding.left + group * step.x,
                                                         contentSize.y - padding.top - cell.y - place * step.y);
        itemsBound[index] = {corner.x, corner.y, cell.x, cell.y};
    }
    const int axis = Axis();
    // The last group has no spacing after it.
    contentSize[axis] = padding.Total()[axis] + (groups > 0 ? float(groups) * step[axis] - spacing[axis] : 0);
    return contentSize;
}

}  // namespace tyrsk
