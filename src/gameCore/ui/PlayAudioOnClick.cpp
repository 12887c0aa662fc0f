#include "gameCore/ui/PlayAudioOnClick.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(PlayAudioOnClick, Component) {
    FIELD(audioName);
}

void PlayAudioOnClick::OnPointerClick(const PointerEvent&) {
    // TODO(entity): GameAudioManager::PlayUIAudio(audioName)
}

}  // namespace tyrsk
