#pragma once

#include "gameBase/UIKit/ScrollItemsView.h"

namespace tyrsk {

/// Places items in equal cells, `groupNum` per row (per column in a horizontal grid). Cells have the template's size.
/// With `autoFill` they divide the row evenly and are `groupSize` long.
class CustomGridView : public ScrollItemsView {
public:
    void SetSpacing(Vec2 value) { Change(spacing, value); }
    void SetAutoFill(bool value) { Change(autoFill, value); }
    void SetAutoFillGroupNum(int value) { Change(groupNum, value); }
    void SetAutoFillGroupSize(float value) { Change(groupSize, value); }

protected:
    Vec2 ResetItemsBound(std::span<Rect> itemsBound) override;

private:
    DECLARED(CustomGridView);

    template <class T>
    void Change(T& field, T value) {
        if (field == value) return;
        field = value;
        RefreshItemsLayout();
    }
    Vec2 CellSize() const;

    Vec2 spacing{0};
    int groupNum = 2;
    bool autoFill = false;
    float groupSize = 50;
};

}  // namespace tyrsk
