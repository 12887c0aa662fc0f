#include "gameCore/ui/PlayAudioOnClick.h"

#include "Zevrin.CoreModule/Events.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Control.h"
#include "gameCore/ui/GameAudioManager.h"

namespace tyrsk {

COMPONENT(PlayAudioOnClick, Component) {
    FIELD(audioName);
}

ON(ControlClicked) {
    if (!event.control.GetNode()->Get<PlayAudioOnClick>()) GameAudioManager::Instance().PlayUIAudio("click");
}

void PlayAudioOnClick::OnPointerClick(const PointerEvent&) {
    GameAudioManager::Instance().PlayUIAudio(audioName);
}

}  // namespace tyrsk
