#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Plays its own sound when its node is clicked, instead of the usual click sound. Plays nothing when `audioName` is
/// empty.
class PlayAudioOnClick : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

    std::string audioName;
};

}  // namespace tyrsk
