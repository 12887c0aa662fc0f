#include "gameCore/ui/ScreenFade.h"

#include <utility>

#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"

namespace tyrsk {

COMPONENT(ScreenFade, Component) {}

void ScreenFade::OnCreate() {
    mImage = GetNode()->Require<Image>();
    mImage->SetColor(mFadeColor);
}

float ScreenFade::Begin(FadeMode mode, float timelen) {
    const float seconds = timelen > 0 ? timelen : 1;
    mFadeMode = mode;
    mFadeSpeed = 1 / seconds;
    return seconds;
}

void ScreenFade::FadeIn(float timelen, std::function<void()> callback) {
    const float seconds = Begin(FadeMode::fadeIn, timelen);
    SetActive(true);
    if (callback) After(seconds, std::move(callback));
}

bool ScreenFade::FadeOut(float timelen, std::function<void()> callback) {
    if (mFadeMode != FadeMode::fadeIn) return false;
    After(Begin(FadeMode::fadeOut, timelen), [this, callback = std::move(callback)] {
        if (callback) callback();
        const bool fadingInAgain = mFadeMode == FadeMode::fadeIn;
        if (!fadingInAgain) SetActive(false);
    });
    return true;
}

void ScreenFade::OnUpdate() {
    if (mFadeMode == FadeMode::fadeNo) return;
    const float before = mImage->GetColor().a;
    const float opacity = MoveTowards(before, mFadeMode == FadeMode::fadeIn ? 1 : 0, mFadeSpeed * Time::Delta());
    if (opacity != before) mImage->SetColor(mFadeColor.WithAlpha(opacity));
    if (mFadeMode == FadeMode::fadeOut && opacity == 0) mFadeMode = FadeMode::fadeNo;
}

}  // namespace tyrsk
