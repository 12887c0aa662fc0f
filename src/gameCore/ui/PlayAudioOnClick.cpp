#include "gameCore/ui/PlayAudioOnClick.h"

#include "engine/scene/Declare.h"
#include "gameCore/ui/GameAudioManager.h"

namespace tyrsk {

COMPONENT(PlayAudioOnClick, Component) {
    FIELD(audioName);
}

void PlayAudioOnClick::OnPointerClick(const PointerEvent&) {
    GameAudioManager::Instance().PlayUIAudio(audioName);
}

}  // namespace tyrsk
