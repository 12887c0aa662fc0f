#pragma once

#include <optional>

#include "gameCore/data/regions/ArenaRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class LoseLayer;
class WinLayer;

using ChallengeOutcome = jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO;

/// Opens with the outcome of a challenge, or without one to show the last.
class ChallengeResultView : public GameView, public ArenaRegion::ArenaListener {
public:
    static void Show(const ChallengeOutcome& outcome);

private:
    DECLARED(ChallengeResultView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    /// The new winning streak may come after the outcome.
    void OnArenaListInit() override { RefreshView(); }
    void RefreshView();

    Ref<WinLayer> winLayer;
    Ref<LoseLayer> loseLayer;
    std::optional<ChallengeOutcome> resultInfo;
};

}  // namespace tyrsk
