#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Plays an interface sound when its node is clicked, in place of the one that all controls have. Without a name it
/// plays none.
class PlayAudioOnClick : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

    std::string audioName;
};

}  // namespace tyrsk
