#pragma once

#include <string>

#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
    bool AllowsQuickRepeat() const override { return quick; }

    Event<> onClick;
    /// The button's label calls this when its text changes. Calls OnLookChanged if more than digits and ASCII
    /// punctuation has changed.
    void OnCaptionChanged(std::string caption);
    /// Call this when a click on the button now has another effect. The button then ignores input until the player can
    /// have noticed the change. Does nothing for a row of a list.
    void OnLookChanged();

    /// Whether a second quick click counts even if the first has sent a request. For repeated actions, such as adding
    /// one more piece or turning to the next page.
    bool quick = false;
    /// Whether this is the default answer of a question, which the Return key chooses.
    bool suggested = false;
    /// Whether this is a row of a list. Then OnLookChanged does nothing, because the list itself makes the row ignore
    /// input for a moment when the row shows another item.
    bool isRow = false;

private:
    std::string meaning;  // the caption without digits and ASCII punctuation
};

}  // namespace engine
