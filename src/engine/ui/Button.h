#pragma once

#include <string>

#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
    bool AllowsQuickRepeat() const override { return quick; }

    Event<> onClick;
    /// Called when the text of the button's label changes. Ignores changes of digits and punctuation.
    void OnCaptionChanged(std::string caption);
    /// Call this when a click on the button now has another effect. The button then ignores input until the player can
    /// have noticed the change. Does nothing for a row of a list.
    void OnLookChanged();

    /// Accepts quick clicks in succession. For repeated actions, such as adding one more piece or turning to the next
    /// page.
    bool quick = false;
    /// The default answer of a question, which the Return key chooses.
    bool suggested = false;
    /// Whether this is a row of a list. The list itself marks a row as new when it shows another item.
    bool isRow = false;

private:
    std::string meaning_;  // the caption without digits and punctuation
};

}  // namespace engine
