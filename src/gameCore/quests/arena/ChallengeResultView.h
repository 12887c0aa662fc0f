#pragma once

#include <optional>

#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class LoseLayer;
class WinLayer;

using ChallengeOutcome = jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO;

/// Opens with the outcome of a challenge, or without one to show the last.
class ChallengeResultView : public GameView {
public:
    static void Show(const ChallengeOutcome& outcome);

private:
    DECLARED(ChallengeResultView);

    bool OnBeforeOpen(const Any& param) override;

    Ref<WinLayer> winLayer;
    Ref<LoseLayer> loseLayer;
    std::optional<ChallengeOutcome> _resultInfo;
};

}  // namespace tyrsk
