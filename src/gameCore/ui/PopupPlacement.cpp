#include "gameCore/ui/PopupPlacement.h"

#include "engine/render/Screen.h"
#include "engine/ui/Box.h"

namespace tyrsk {

Vec2 PivotTowardsMiddle(Vec2 screenPoint) {
    const Vec2 middle = Screen::Size() / 2.0f;
    return {screenPoint.x > middle.x ? 1 : 0, screenPoint.y > middle.y ? 1 : 0};
}

Vec2 PointBeside(const Box& src, Vec2 pivot) {
    const Rect area = src.ScreenRect();
    return area.Min() + Vec2(1 - pivot.x, pivot.y) * area.Size();
}

void PlacePopup(Box& panel, Vec2 screenPoint, Vec2 pivot) {
    const Box* area = panel.ParentBox();
    panel.SetPivot(pivot);
    panel.SetAnchoredPosition(area->ScreenToLocal(screenPoint) - area->ContentRect().Center());
}

void FitPopupVertically(Box& panel, float height) {
    panel.SetHeight(height);
    Vec2 position = panel.AnchoredPosition();
    const float edge = panel.ParentBox()->Height() / 2;
    const float bottom = position.y - height * panel.Pivot().y;
    if (bottom + height > edge) {
        position.y -= bottom + height - edge;
    } else if (bottom < -edge) {
        position.y += -edge - bottom;
    }
    panel.SetAnchoredPosition(position);
}

}  // namespace tyrsk
