#pragma once

#include <string>

#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
    bool TakesQuickOrders() const override { return quick; }

    Event<> onClick;
    /// Its label says so. Unless the words only count, the button stands for something else from now on.
    void OnCaptionChanged(std::string caption);

    /// For what is ordered over and over, such as one more piece or the next page.
    bool quick = false;
    /// The answer that a question suggests, which the Return key gives.
    bool suggested = false;

private:
    std::string meaning_;  // the caption without its numbers
};

}  // namespace engine
