#pragma once

#include "engine/ui/Control.h"

namespace engine {

/// A check box; beneath a ToggleGroup, one choice of several.
class Toggle : public Control, public ClickHandler {
public:
    bool IsOn() const { return on_; }
    /// Fires onChange at once, if it is a change: first that of the toggle that it turns off in its group.
    void SetOn(bool on) { Set(on, true); }
    void SetOnSilently(bool on) { Set(on, false); }

    void OnPointerClick(const PointerEvent&) override;
    /// Each is seen at once, and takes back the last.
    bool TakesQuickOrders() const override { return true; }

    Event<bool> onChange;
    /// Shown only while on, and only while off.
    Ref<Node> onMark;
    Ref<Node> offMark;

protected:
    void OnCreate() override { ShowMarks(); }

private:
    void Set(bool on, bool notify);
    void ShowMarks();

    bool on_ = false;
};

/// At most one of the toggles beneath it is on.
class ToggleGroup : public Component {
public:
    /// Whether a click can turn the chosen toggle off. Code always can.
    bool allowNone = false;

    /// Active or not, in the order of the tree.
    std::vector<Toggle*> Toggles() const;
};

}  // namespace engine
