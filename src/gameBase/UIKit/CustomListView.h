#pragma once

#include <functional>

#include "gameBase/UIKit/ScrollItemsView.h"

namespace tyrsk {

/// One column or row of items, each as long as GetItemSpace says and as broad as the list.
class CustomListView : public ScrollItemsView {
public:
    using SizeFitter = std::function<float(CustomListView& list, const Any& item)>;

    /// The fitter is dropped with `owner`.
    void SetItemsSizeFitter(const Tracked* owner, SizeFitter fitter);
    /// The item's length along the list: the fitter's answer, or else that of the template. The template has the
    /// list's breadth by then, so an override can put the item's text into it and call this.
    virtual float GetItemSpace(const Any& itemSource);

    float spacing = 0;

protected:
    Vec2 ResetItemsBound(std::span<Rect> itemsBound) override;

private:
    SizeFitter itemSizeFitter_;
    Owner fitterOwner_;
};

}  // namespace tyrsk
