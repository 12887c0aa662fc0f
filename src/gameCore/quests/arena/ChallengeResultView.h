#pragma once

#include <optional>

#include "gameCore/data/regions/ArenaRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class LoseLayer;
class WinLayer;

using ChallengeOutcome = jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO;

/// The result of a challenge. Opens with the outcome as its parameter, or without one to show the last outcome again.
class ChallengeResultView : public GameView, public ArenaRegion::ArenaListener {
public:
    static void Show(const ChallengeOutcome& outcome);

private:
    DECLARED(ChallengeResultView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    /// Refreshes the view, because the new winning streak may arrive after the outcome.
    void OnArenaListInit() override { RefreshView(); }
    void RefreshView();

    Ref<WinLayer> winLayer;
    Ref<LoseLayer> loseLayer;
    std::optional<ChallengeOutcome> resultInfo;
};

}  // namespace tyrsk
