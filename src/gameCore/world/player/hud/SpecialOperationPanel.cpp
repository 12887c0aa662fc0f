#include "gameCore/world/player/hud/SpecialOperationPanel.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/StateImage.h"

namespace tyrsk {

COMPONENT(SpecialOperationPanel, Component) {
    FIELD(hideObjects, stateImage);
    HANDLER(OnExistClick);
}

void SpecialOperationPanel::Hide() {
    if (GetNode()->IsActive()) SetShown(false);
}

void SpecialOperationPanel::SetShown(bool shown) {
    SetActive(shown);
    for (const Ref<Node>& part : hideObjects) {
        if (part) part->SetActive(!shown);
    }
}

void SpecialOperationPanel::SetState(int32_t stCode) {
    stateImage->SetActive(stCode >= 0);
    if (stCode >= 0) stateImage->SetState(stCode);
}

}  // namespace tyrsk
