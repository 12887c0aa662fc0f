/// The rows of lists that the hot-fix module fills, through the list's `itemBinding`.
#pragma once

#include <string>

#include "engine/scene/Event.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace tyrsk {

class SelectableShow;

class HotListRow : public ScrollItemsViewItem {
public:
    /// Calls a method of the nearest HotFixView's object, with the row's node as the argument.
    void TryInvokeViewMethod(const std::string& methodName);

    /// If the layout does not set them, they are taken from the row's node and from its parent.
    Ref<SelectableShow> mSelectShow;
    Ref<ScrollItemsView> mView;

protected:
    void OnCreate() override;
    void SelectInView();
};

/// A row that a click selects.
class HotScrollItemsViewItem : public HotListRow, public ClickHandler {
public:
    void ShowSelect(bool isSelected) override;
    void OnPointerClick(const PointerEvent&) override;

    Event<> clickHandler;
};

/// A row that distinguishes a short press, which selects it, from a long press.
class HotSelectItem : public HotListRow, public PressHandler {
public:
    using Handler = Callback<HotSelectItem*>;

    void SetClickEvent(Handler callback) { clickHandler = std::move(callback); }
    void SetHoldEvent(Handler callback) { holdHandler = std::move(callback); }
    /// Limits how often long presses can trigger. Negative means no limit. When the count is used up, each new press
    /// still triggers once.
    void SetTriggerCount(int32_t count) { triggerCount = count; }
    void StartHold();
    void StopHold();

    void OnPointerDown(const PointerEvent&) override { StartHold(); }
    void OnPointerUp(const PointerEvent&) override;

    /// When a press has lasted this many seconds, one trigger comes half an interval early. The interval itself does
    /// not change.
    float accelerateLimit = 1.5f;
    float triggerInterval = 0.2f;

private:
    static constexpr float kNotHolding = -1;

    void OnUpdate() override;

    Handler clickHandler;
    Handler holdHandler;
    float holdTime = kNotHolding;
    float curPassTime = 0;  // seconds that count towards the next trigger
    int32_t triggerCount = 1;
    bool hasTriggered = false;  // during the current press
};

}  // namespace tyrsk
