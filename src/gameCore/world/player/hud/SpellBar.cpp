#include "gameCore/world/player/hud/SpellBar.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameConfigs/tables/SkillTmpl.h"

namespace tyrsk {

COMPONENT(SpellBar, Component) {
    FIELD(spellProgress, spellName);
}

void SpellBar::StartShow(const config::SkillTmpl* skillTmpl, bool showCountdown) {
    StartShow(float(skillTmpl->PilotTime) / 1000, skillTmpl->skillName, showCountdown);
}

void SpellBar::StartShow(float maxTime, std::string desc, bool showCountdown) {
    constexpr float kTooShortToShow = 0.1f;
    this->maxTime = maxTime;
    this->desc = std::move(desc);
    this->showCountdown = showCountdown;
    curTime = 0;
    spellName->SetText(this->desc);
    spellProgress->SetFillAmount(1);
    SetActive(maxTime > kTooShortToShow);
}

void SpellBar::OnUpdate() {
    curTime += Time::Delta();
    const float left = maxTime - curTime;
    spellProgress->SetFillAmount(left / maxTime);
    if (!showCountdown) return;
    const int seconds = std::max(0, ToInt(left));
    spellName->SetText(Format("{0}, 剩余{1}({2})", desc, Countdown::SecondsToDay(seconds),
                              Countdown::GetShowTimeText(seconds, Countdown::TimeFormat::HMS)));
}

}  // namespace tyrsk
