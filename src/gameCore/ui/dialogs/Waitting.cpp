#include "gameCore/ui/dialogs/Waitting.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/BoxGroup.h"
#include "gameCore/ui/AppGUI.h"

namespace tyrsk {
namespace {

constexpr double kSpinDegreesPerSecond = 240;
/// So that a quick answer brings no flash.
constexpr double kFadeInSeconds = 0.4;

}  // namespace

void Waitting::Start(std::string_view key, float timeOut) {
    AppGUI::Instance()->WaitingView()->Push(key, timeOut);
}

void Waitting::End(std::string_view key) {
    if (const Ref<AppGUI> root = AppGUI::Instance()) root->WaitingView()->Remove(key);
}

void Waitting::ForAnswer(std::string_view key, Callback<> onSilence) {
    AppGUI::Instance()->WaitingView()->Await(key, std::move(onSilence));
}

void Waitting::Renew(std::string_view key) {
    AppGUI::Instance()->WaitingView()->Renew(key);
}

bool Waitting::IsPending(std::string_view key) {
    return AppGUI::Instance()->WaitingView()->IsPending(key);
}

COMPONENT(WaitingView, Component) {
    FIELD(spinner, look);
}

void WaitingView::Push(std::string_view key, float timeOut) {
    if (key.empty()) {
        Logger::Error("push waitKey is empty!");
        return;
    }
    conditions.push_back({std::string(key), Time::RealPrecise() + timeOut});
    ApplyWaitingShow();
}

void WaitingView::Await(std::string_view key, Callback<> onSilence) {
    Erase(key);
    conditions.push_back({std::string(key), Time::RealPrecise() + Waitting::kSilenceSeconds, std::move(onSilence)});
    ApplyWaitingShow();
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

void WaitingView::Renew(std::string_view key) {
    for (Condition& condition : conditions) {
        if (condition.conditionStr == key) condition.endTimeOut = Time::RealPrecise() + Waitting::kSilenceSeconds;
    }
}

bool WaitingView::IsPending(std::string_view key) const {
    return std::ranges::count(conditions, key, &Condition::conditionStr) > 0;
}

void WaitingView::Clear() {
    conditions.clear();
    ApplyWaitingShow();
}

void WaitingView::OnEnable() {
    shownSince = Time::RealPrecise();
    look->alpha = 0;
}

void WaitingView::OnUpdate() {
    const double now = Time::RealPrecise();
    spinner->SetLocalRotation(Euler(0, 0, -float(std::fmod(now * kSpinDegreesPerSecond, 360))));
    look->alpha = Clamp01(float((now - shownSince) / kFadeInSeconds));

    const auto isPending = [now](const Condition& condition) {
        return condition.onTimeOut && condition.endTimeOut >= now;
    };
    const auto expired = std::ranges::stable_partition(conditions, isPending);
    const std::vector<Condition> ended(expired.begin(), expired.end());
    conditions.erase(expired.begin(), expired.end());
    ApplyWaitingShow();
    for (const Condition& condition : ended) condition.onTimeOut();
}

}  // namespace tyrsk
