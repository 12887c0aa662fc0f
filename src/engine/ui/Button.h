#pragma once

#include <string>

#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
    bool TakesQuickOrders() const override { return quick; }

    Event<> onClick;
    /// Its label says so. Words that only count change no look.
    void OnCaptionChanged(std::string caption);
    /// The button stands for something else from now on, unless it is a row.
    void OnLookChanged();

    /// For what is ordered over and over, such as one more piece or the next page.
    bool quick = false;
    /// The answer that a question suggests, which the Return key gives.
    bool suggested = false;
    /// Its list knows what it stands for, whatever it shows.
    bool isRow = false;

private:
    std::string meaning_;  // the caption without its numbers
};

}  // namespace engine
