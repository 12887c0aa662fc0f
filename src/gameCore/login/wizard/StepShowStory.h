#pragma once

#include "gameCore/login/wizard/RecordView.h"

namespace tyrsk {

/// The opening story. The wizard skips it if the player has already seen it since the login scene was loaded.
class StepShowStory : public RecordStep {
public:
    bool IsWatched() const { return isWatched; }

private:
    DECLARED(StepShowStory);

    void OnEnable() override;
    void OnPreviousClick() { Wizard().ShowPanel(PanelType::PanelSelectRecord); }
    void OnNextClick() { Wizard().ShowPanel(PanelType::PanelLeaderInfo); }

    Ref<Node> uiStory;
    bool isWatched = false;
};

}  // namespace tyrsk
