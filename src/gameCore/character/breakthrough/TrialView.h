#pragma once

#include <array>
#include <optional>

#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// By BreakThroughEnum.
inline constexpr std::array kTrialViews{"", "BreakThroughSpiritPassView", "BreakThroughManaPassView",
                                        "BreakThroughPhysiquePassView"};

enum class BTGameState : int32_t { NotStart = -1, StartCountdown, Preparing, Prepared, Playing, Over };

/// What the three trials share: a countdown, and then a game whose moves go to the server. Only BreakThroughUtil and a
/// change of map close one.
class TrialView : public GameView {
public:
    static void Show(const SpiritPassData& data);
    static void Show(const ManaPassData& data);
    static void Show(const PhysiquePassData& data);

    /// The server's answer to a bad move, after which the game goes on.
    virtual void OnSetback(const dulm::S2C_StartBreakLevel& /*reply*/) {}
    bool IsOver() const { return gameState == BTGameState::Over; }

protected:
    /// For OnBeforeOpen. It refuses what nobody would close: a trial without its data, and one that has ended while its
    /// layout was loading.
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
    /// Each frame from the start of the game until it is over.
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
