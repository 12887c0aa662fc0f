#pragma once

#include "engine/ui/Control.h"

namespace engine {

/// A check box or, below a ToggleGroup, one of several choices.
class Toggle : public Control, public ClickHandler {
public:
    bool IsOn() const { return on; }
    /// If the value changes, SetOn fires onChange at once. Turning a toggle on turns off the others of its group, and
    /// SetOn fires their onChange first.
    void SetOn(bool on) { Set(on, true); }
    void SetOnSilently(bool on) { Set(on, false); }

    void OnPointerClick(const PointerEvent&) override;
    /// Quick clicks are safe: the player sees the effect at once, and a second click undoes the first.
    bool AllowsQuickRepeat() const override { return true; }

    Event<bool> onChange;
    /// onMark is shown only while the toggle is on, offMark only while it is off.
    Ref<Node> onMark;
    Ref<Node> offMark;

protected:
    void OnCreate() override { ShowMarks(); }

private:
    void Set(bool on, bool notify);
    void ShowMarks();

    bool on = false;
};

/// Turning on one of the toggles below this component turns off the others.
class ToggleGroup : public Component {
public:
    /// Whether a click can turn the chosen toggle off. Code can always do so.
    bool allowNone = false;

    /// All toggles of the group in tree order, including inactive ones but not templates.
    std::vector<Toggle*> Toggles() const;
};

}  // namespace engine
