#pragma once

#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public ClickHandler {
public:
    Event<> onClick;

    void OnPointerClick(const PointerEvent&) override;
};

}  // namespace engine
