#include "gameCore/ui/ScreenFade.h"

#include <utility>

#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"

namespace tyrsk {

COMPONENT(ScreenFade, Component) {}

void ScreenFade::OnCreate() {
    image = GetNode()->Require<Image>();
    image->SetColor(fadeColor);
}

float ScreenFade::Begin(FadeMode mode, float timelen) {
    const float seconds = timelen > 0 ? timelen : 1;
    fadeMode = mode;
    fadeSpeed = 1 / seconds;
    return seconds;
}

void ScreenFade::FadeIn(float timelen, std::function<void()> callback) {
    const float seconds = Begin(FadeMode::fadeIn, timelen);
    SetActive(true);
    if (callback) After(seconds, std::move(callback));
}

bool ScreenFade::FadeOut(float timelen, std::function<void()> callback) {
    if (fadeMode != FadeMode::fadeIn) return false;
    After(Begin(FadeMode::fadeOut, timelen), [this, callback = std::move(callback)] {
        if (callback) callback();
        const bool fadingInAgain = fadeMode == FadeMode::fadeIn;
        if (!fadingInAgain) SetActive(false);
    });
    return true;
}

void ScreenFade::OnUpdate() {
    if (fadeMode == FadeMode::fadeNo) return;
    const float before = image->GetColor().a;
    const float opacity = MoveTowards(before, fadeMode == FadeMode::fadeIn ? 1 : 0, fadeSpeed * Time::Delta());
    if (opacity != before) image->SetColor(fadeColor.WithAlpha(opacity));
    if (fadeMode == FadeMode::fadeOut && opacity == 0) fadeMode = FadeMode::fadeNo;
}

}  // namespace tyrsk
