#include "gameCore/character/breakthrough/TrialView.h"

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(TrialView, GameView) {
    FIELD(notStartObj, startedObj, textStartCountdown);
}

void TrialView::Show(const SpiritPassData& data) {
    GameUI::Open(kTrialViews[size_t(BreakThroughEnum::Spirit)], data);
}

void TrialView::Show(const ManaPassData& data) {
    GameUI::Open(kTrialViews[size_t(BreakThroughEnum::Mana)], data);
}

void TrialView::Show(const PhysiquePassData& data) {
    GameUI::Open(kTrialViews[size_t(BreakThroughEnum::Physique)], data);
}

void TrialView::OnOpend() {
    SetParams();
    startCountdown = kTrialCountdownSeconds;
    ShowSeconds(*textStartCountdown, startCountdown);
    ShowStarted(false);
    gameState = BTGameState::StartCountdown;
}

void TrialView::OnClosed() {
    gameState = BTGameState::NotStart;
    reportsFor.reset();
    BreakThroughUtil::Instance().OnPassClosed();
}

void TrialView::ShowStarted(bool started) {
    notStartObj->SetActive(!started);
    startedObj->SetActive(started);
}

void TrialView::OnUpdate() {
    if (gameState == BTGameState::NotStart || gameState == BTGameState::Over) return;
    // The server measures real time, even during slow frames.
    const float seconds = Time::RealDelta();
    if (gameState != BTGameState::StartCountdown) return Play(seconds);
    startCountdown -= seconds;
    ShowSeconds(*textStartCountdown, startCountdown);
    if (startCountdown > 0) return;
    ShowStarted(true);
    StartGame();
}

void TrialView::Report(int32_t value) const {
    if (!reportsFor) return;
    NetManager::Send(dulm::C2S_BreakLevelOperate{
        .dwRoleId = *reportsFor, .nId = BreakThroughUtil::Instance().CurrentPassID(), .nValue = value});
    if (gameState == BTGameState::Over) BreakThroughUtil::AwaitVerdict();
}

void TrialView::EndGame(bool won) {
    Logger::Debug(won ? "游戏胜利" : "游戏失败");
    gameState = BTGameState::Over;
    if (!won) BreakThroughUtil::AwaitVerdict();  // after a win, Report does this
}

void TrialView::ShowSeconds(Label& label, float seconds) {
    label.SetText(std::to_string(ToInt(std::max(seconds, 0.0f))));
}

}  // namespace tyrsk
