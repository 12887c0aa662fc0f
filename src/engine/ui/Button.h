#pragma once

#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
    bool TakesQuickClicks() const override { return quick; }

    Event<> onClick;
    /// For what is clicked over and over, such as a step or a page.
    bool quick = false;
    /// The answer that a question suggests, which the Return key gives.
    bool suggested = false;
};

}  // namespace engine
