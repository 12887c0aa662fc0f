#include "gameCore/login/wizard/StepShowStory.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(StepShowStory, Component) {
    FIELD(uiStory);
    HANDLER(OnPreviousClick, OnNextClick);
}

void StepShowStory::OnEnable() {
    uiStory->SetActive(true);
    isWatched = true;
}

}  // namespace tyrsk
