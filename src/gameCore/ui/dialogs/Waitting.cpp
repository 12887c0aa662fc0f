#include "gameCore/ui/dialogs/Waitting.h"

#include <cmath>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameCore/ui/AppGUI.h"

namespace tyrsk {
namespace {

constexpr double kSpinDegreesPerSecond = 240;

}  // namespace

void Waitting::Start(std::string_view key, float timeOut) {
    AppGUI::Instance()->WaitingView()->Push(key, timeOut);
}

void Waitting::End(std::string_view key) {
    if (const Ref<AppGUI> root = AppGUI::Instance()) root->WaitingView()->Remove(key);
}

COMPONENT(WaitingView, Component) {
    FIELD(spinner);
}

void WaitingView::Push(std::string_view key, float timeOut) {
    if (key.empty()) {
        Logger::Error("push waitKey is empty!");
        return;
    }
    conditions.push_back({std::string(key), Time::RealPrecise() + timeOut});
    ApplyWaitingShow();
}

void WaitingView::Remove(std::string_view key) {
    if (key.empty()) {
        Logger::Error("rmv waitKey is empty!");
        return;
    }
    std::erase_if(conditions, [key](const Condition& condition) { return condition.conditionStr == key; });
    ApplyWaitingShow();
}

void WaitingView::Clear() {
    conditions.clear();
    ApplyWaitingShow();
}

void WaitingView::OnUpdate() {
    const double now = Time::RealPrecise();
    spinner->SetLocalRotation(Euler(0, 0, -float(std::fmod(now * kSpinDegreesPerSecond, 360))));
    std::erase_if(conditions, [now](const Condition& condition) { return condition.endTimeOut < now; });
    ApplyWaitingShow();
}

}  // namespace tyrsk
