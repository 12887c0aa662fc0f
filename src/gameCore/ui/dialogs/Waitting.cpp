#include "gameCore/ui/dialogs/Waitting.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/BoxGroup.h"
#include "engine/ui/Label.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/CloseKeys.h"

namespace tyrsk {
namespace {

constexpr double kSpinDegreesPerSecond = 240;
/// The sign fades in slowly, so that it does not flash when the answer arrives quickly.
constexpr double kFadeInSeconds = 0.4;
constexpr char kWait[] = "请稍候…";
constexpr char kSilence[] = "服务器还没有回应，仍在等待…";

}  // namespace

void Waitting::Start(std::string_view key, float timeOut) {
    AppGUI::Instance()->WaitingView()->Push(key, timeOut);
}

void Waitting::End(std::string_view key) {
    if (const Ref<AppGUI> root = AppGUI::Instance()) root->WaitingView()->Remove(key);
}

void Waitting::ForAnswer(std::string_view key, Callback<> onGiveUp) {
    AppGUI::Instance()->WaitingView()->Await(key, std::move(onGiveUp));
}

void Waitting::AcrossServers(std::string_view key, Callback<> onGiveUp) {
    AppGUI::Instance()->WaitingView()->Await(key, std::move(onGiveUp), true);
}

ON(LeavingServer) {
    if (const Ref<AppGUI> root = AppGUI::Instance()) root->WaitingView()->OnLeavingServer();
}

void Waitting::Explain(std::string_view key, std::string words) {
    AppGUI::Instance()->WaitingView()->Explain(key, std::move(words));
}

bool Waitting::IsPending(std::string_view key) {
    return AppGUI::Instance()->WaitingView()->IsPending(key);
}

COMPONENT(WaitingView, Component) {
    FIELD(spinner, look, words, btnGiveUp);
    HANDLER(GiveUp);
}

void WaitingView::Push(std::string_view key, float timeOut) {
    if (key.empty()) {
        Logger::Error("push waitKey is empty!");
        return;
    }
    conditions.push_back({std::string(key), Time::RealPrecise() + timeOut});
    ApplyWaitingShow();
}

void WaitingView::Await(std::string_view key, Callback<> onGiveUp, bool outlastsServer) {
    Erase(key);
    const double silence = Time::RealPrecise() + Waitting::kSilenceSeconds;
    conditions.push_back({std::string(key), silence, std::move(onGiveUp), outlastsServer});
    ApplyWaitingShow();
}

void WaitingView::Explain(std::string_view key, std::string words) {
    const auto condition = std::ranges::find(conditions, key, &Condition::conditionStr);
    if (condition != conditions.end()) condition->words = std::move(words);
}

void WaitingView::Remove(std::string_view key) {
    if (key.empty()) {
        Logger::Error("rmv waitKey is empty!");
        return;
    }
    Erase(key);
    ApplyWaitingShow();
}

void WaitingView::Erase(std::string_view key) {
    std::erase_if(conditions, [key](const Condition& condition) { return condition.conditionStr == key; });
}

bool WaitingView::IsPending(std::string_view key) const {
    return std::ranges::count(conditions, key, &Condition::conditionStr) > 0;
}

void WaitingView::Clear() {
    conditions.clear();
    ApplyWaitingShow();
}

void WaitingView::OnLeavingServer() {
    std::erase_if(conditions, [](const Condition& condition) { return !condition.outlastsServer; });
    ApplyWaitingShow();
}

void WaitingView::OnCreate() {
    AddEscapeKey(btnGiveUp.Get(), [this] { GiveUp(); });
}

void WaitingView::OnEnable() {
    shownSince = Time::RealPrecise();
    look->alpha = 0;
}

void WaitingView::OnUpdate() {
    const double now = Time::RealPrecise();
    spinner->SetLocalRotation(Euler(0, 0, -float(std::fmod(now * kSpinDegreesPerSecond, 360))));
    look->alpha = Clamp01(float((now - shownSince) / kFadeInSeconds));

    std::erase_if(conditions, [now](const Condition& c) { return c.onGiveUp ? !*c.onGiveUp : c.endTimeOut < now; });
    for (Condition& condition : conditions) {
        if (!condition.words.empty() || condition.endTimeOut >= now) continue;
        condition.words = kSilence;
        Logger::Warn("no answer for {0} seconds: {1}", Waitting::kSilenceSeconds, condition.conditionStr);
    }
    ApplyWaitingShow();
}

std::vector<WaitingView::Condition>::iterator WaitingView::FindCancellable() {
    return std::ranges::find_if(conditions, [](const Condition& c) { return c.onGiveUp && !c.words.empty(); });
}

void WaitingView::ApplyWaitingShow() {
    SetActive(!conditions.empty());
    const auto cancellable = FindCancellable();
    const bool isCancellable = cancellable != conditions.end();
    words->SetText(isCancellable ? cancellable->words : kWait);
    if (isCancellable == btnGiveUp->IsActive()) return;
    btnGiveUp->SetActive(isCancellable);
    if (isCancellable) GiveKeysTo(btnGiveUp.Get());
}

void WaitingView::GiveUp() {
    const auto cancellable = FindCancellable();
    if (cancellable == conditions.end()) return;
    const Callback<> onGiveUp = *cancellable->onGiveUp;
    conditions.erase(cancellable);
    ApplyWaitingShow();
    onGiveUp();
}

}  // namespace tyrsk
