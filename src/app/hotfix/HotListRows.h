/// The rows of the hot-fix module's lists. The module fills them through the list's `itemBinding`.
#pragma once

#include <string>

#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace tyrsk {

class SelectableShow;

class HotListRow : public ScrollItemsViewItem {
public:
    /// Calls a method of the nearest HotFixView's object with the row's node.
    void TryInvokeViewMethod(const std::string& methodName);

    /// Unless a layout sets them, the one on the row's node and the one on its parent.
    Ref<SelectableShow> mSelectShow;
    Ref<ScrollItemsView> mView;

protected:
    void OnCreate() override;
    void SelectInView();
};

/// Selects itself on a click.
class HotScrollItemsViewItem : public HotListRow, public ClickHandler {
public:
    void ShowSelect(bool isSelected) override;
    void OnPointerClick(const PointerEvent&) override;

    Event<> clickHandler;
};

/// Tells a short press, which selects it, from a hold.
class HotSelectItem : public HotListRow, public PressHandler {
public:
    using Handler = Callback<HotSelectItem*>;

    void SetClickEvent(Handler callback) { clickHandler = std::move(callback); }
    void SetHoldEvent(Handler callback) { holdHandler = std::move(callback); }
    /// Negative for no limit. A new press does not renew it, but always triggers once.
    void SetTriggerCount(int32_t count) { triggerCount = count; }
    void StartHold();
    void StopHold();

    void OnPointerDown(const PointerEvent&) override { StartHold(); }
    void OnPointerUp(const PointerEvent&) override;

    /// Seconds of holding after which a trigger needs only half an interval.
    float accelerateLimit = 1.5f;
    float triggerInterval = 0.2f;

private:
    static constexpr float kNotHolding = -1;

    void OnUpdate() override;

    Handler clickHandler;
    Handler holdHandler;
    float holdTime = kNotHolding;
    float curPassTime = 0;  // gathered towards the next trigger
    int32_t triggerCount = 1;
    bool hasTriggered = false;  // in this press
};

}  // namespace tyrsk
