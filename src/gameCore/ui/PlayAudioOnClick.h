#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Plays an interface sound when its node is clicked.
class PlayAudioOnClick : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

    std::string audioName;
};

}  // namespace tyrsk
