#pragma once

#include <array>
#include <optional>

#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// The index is a BreakThroughEnum.
inline constexpr std::array kTrialViews{"", "BreakThroughSpiritPassView", "BreakThroughManaPassView",
                                        "BreakThroughPhysiquePassView"};

enum class BTGameState : int32_t { NotStart = -1, StartCountdown, Preparing, Prepared, Playing, Over };

/// The base of the three trials: a countdown, and then a game that sends its results to the server. Only
/// BreakThroughUtil or a change of map closes a trial.
class TrialView : public GameView {
public:
    static void Show(const SpiritPassData& data);
    static void Show(const ManaPassData& data);
    static void Show(const PhysiquePassData& data);

    /// Called when the server has rejected a move but the game continues.
    virtual void OnSetback(const dulm::S2C_StartBreakLevel& /*reply*/) {}
    bool IsOver() const { return gameState == BTGameState::Over; }

protected:
    /// Call this from OnBeforeOpen. Copies the trial's data from `param`. Returns false without data, and when the
    /// trial has ended while its layout was loading, because nothing would close the window then.
    template <class Data>
    bool TakeParam(const Any& param, BreakThroughEnum trial, Data& data) {
        const Data* given = ParamAs<Data>(param);
        if (!given || !BreakThroughUtil::CheckPass(BreakThroughUtil::Instance().CurrentPassID(), trial)) return false;
        data = *given;
        reportsFor = given->roleID;
        return true;
    }

    virtual void SetParams() = 0;
    virtual void StartGame() { gameState = BTGameState::Playing; }
    /// Called in each frame while the game runs.
    virtual void Play(float seconds) = 0;

    void Report(int32_t value) const;
    void EndGame(bool won);
    static void ShowSeconds(Label& label, float seconds);

    BTGameState gameState = BTGameState::NotStart;

private:
    DECLARED(TrialView);

    void OnOpend() override;
    void OnClosed() override;
    void OnUpdate() override;
    void ShowStarted(bool started);

    Ref<Node> notStartObj, startedObj;
    Ref<Label> textStartCountdown;
    float startCountdown = 0;
    std::optional<int32_t> reportsFor;
};

}  // namespace tyrsk
