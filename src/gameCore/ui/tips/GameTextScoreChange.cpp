#include "gameCore/ui/tips/GameTextScoreChange.h"

#include <cmath>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"

namespace tyrsk {
namespace {

constexpr float kCountSeconds = 0.5f;
constexpr float kShowSeconds = 1.5f;

}  // namespace

COMPONENT(GameTextScoreChange, Component) {
    FIELD(tittle, mShowText, arrow_up, arrow_down);
}

void GameTextScoreChange::SetNumber(float startNum, float targetNum) {
    offset = std::abs(targetNum - startNum);
    arrow_up->SetActive(startNum < targetNum);
    arrow_down->SetActive(startNum > targetNum);
    Show(startNum != targetNum);
}

void GameTextScoreChange::SetTittle(std::string_view tittle) {
    this->tittle->SetText(tittle);
}

void GameTextScoreChange::Show(bool bShow) {
    elapsed = 0;
    SetShownNumber(0);
    SetActive(bShow);
}

void GameTextScoreChange::OnUpdate() {
    elapsed += Time::Delta();
    SetShownNumber(offset * Clamp01(elapsed / kCountSeconds));
    if (elapsed >= kShowSeconds) SetActive(false);
}

void GameTextScoreChange::SetShownNumber(float number) {
    mShowText->SetText(ToText(double(number), "0"));
}

}  // namespace tyrsk
