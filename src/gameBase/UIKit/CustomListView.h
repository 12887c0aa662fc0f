#pragma once

#include <functional>

#include "gameBase/UIKit/ScrollItemsView.h"

namespace tyrsk {

/// Places items in one column or row. GetItemSpace gives the length of each item. All items are as wide as the list (as
/// high, in a horizontal list).
class CustomListView : public ScrollItemsView {
public:
    using SizeFitter = std::function<float(CustomListView& list, const Any& item)>;

    /// `fitter` is ignored once `owner` has been destroyed.
    void SetItemsSizeFitter(const Tracked* owner, SizeFitter fitter);
    /// Returns the item's length along the list: from the size fitter if there is one, else the length of the template.
    /// The template already has the list's width, so an override can put the item's text into the template and then
    /// call this function.
    virtual float GetItemSpace(const Any& itemSource);

    float spacing = 0;

protected:
    Vec2 ResetItemsBound(std::span<Rect> itemsBound) override;

private:
    SizeFitter itemSizeFitter;
    Owner fitterOwner;
};

}  // namespace tyrsk
