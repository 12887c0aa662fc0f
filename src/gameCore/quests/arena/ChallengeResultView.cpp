/*
 * Shows the result of an arena challenge on one of two pages, chosen by `bWin`. Show() passes the
 * outcome as the window's parameter, OnBeforeOpen() stores a copy, and RefreshView() hands that
 * copy to one page and null to the other. The same refresh runs again when the arena list arrives,
 * so filling a page must be repeatable.
 */
#include "gameCore/quests/arena/ChallengeResultView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/data/regions/ArenaRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class LoseLayer : public Component {
public:
    /// Null hides the page.
    void show(const ChallengeOutcome* resultInfo) {
        SetActive(resultInfo != nullptr);
        if (resultInfo) Fill(*resultInfo);
    }

protected:
    virtual void Fill(const ChallengeOutcome& outcome) {
        txt_reward_desc_0->SetText(std::to_string(outcome.nAddExp));
        txt_reward_desc_1->SetText(std::to_string(outcome.nAddSilver));
    }

private:
    DECLARED(LoseLayer);
    Ref<Label> txt_reward_desc_0, txt_reward_desc_1;
};

COMPONENT(LoseLayer, Component) {
    FIELD(txt_reward_desc_0, txt_reward_desc_1);
}

/// The winner's page. It has the rows of the loser's page, and also the change of rank, the winning streak and another
/// reward.
class WinLayer : public LoseLayer {
    DECLARED(WinLayer);

    void Fill(const ChallengeOutcome& outcome) override {
        LoseLayer::Fill(outcome);
        txt_reward_desc_2->SetText(std::to_string(outcome.nAddDiamond));
        txt_rankchange->SetText(Format("排名上升{0}，当前排名{1}", outcome.nChangeRank, outcome.nRank));
        // The streak comes from the cached arena data and not from the outcome. It stays blank
        // while that data is null, and a later refresh fills it in.
        const auto state = Cache<ArenaRegion>().RankDetal;
        txt_winningStreak->SetText(state ? std::to_string(state->sSelf.nWinnerCount) : "");
    }

    Ref<Label> txt_rankchange, txt_winningStreak, txt_reward_desc_2;
};

COMPONENT(WinLayer, LoseLayer) {
    FIELD(txt_rankchange, txt_winningStreak, txt_reward_desc_2);
}

COMPONENT(ChallengeResultView, GameView) {
    FIELD(winLayer, loseLayer);
}

void ChallengeResultView::Show(const ChallengeOutcome& outcome) {
    GameUI::Open("ChallengeResultView", outcome);
}

void ChallengeResultView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<ArenaRegion>().AddArenaListener(this);
}

bool ChallengeResultView::OnBeforeOpen(const Any& param) {
    // An opening without a parameter leaves the stored outcome as it was. The copy is needed
    // because later refreshes read it long after this call.
    if (const auto* outcome = param.HasValue() ? ParamAs<ChallengeOutcome>(param) : nullptr) resultInfo = *outcome;
    RefreshView();
    return true;
}

void ChallengeResultView::RefreshView() {
    // Before the first outcome both conditions are false, so both pages are hidden.
    winLayer->show(resultInfo && resultInfo->bWin ? &*resultInfo : nullptr);
    loseLayer->show(resultInfo && !resultInfo->bWin ? &*resultInfo : nullptr);
}

}  // namespace tyrsk
