/*
 * Plays queued texts as floating tips that start at intervals and can overlap. UpdateByGameUI
 * drives everything: it starts the next tip, steps the visible ones, and moves ended ones to
 * `idle`, from where Aquire reuses them before it clones the template.
 */
#include "gameCore/ui/tips/TipStream.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"

namespace tyrsk {

COMPONENT(StreamedTip, BoxPart) {
    FIELD(mText, floatingRange, floatingCurve);
}

void StreamedTip::Start(const ShowData& data) {
    mText->SetText(data.content);
    GetBox()->SetAnchoredPosition({0, 0});
}

void StreamedTip::FloatTo(float progress) {
    GetBox()->SetAnchoredPosition(floatingRange * floatingCurve.Evaluate(Clamp01(progress)));
}

COMPONENT(TipStream, Component) {
    FIELD(showInterval);
    FIELD_AS(template, tipTemplate);
}

void TipStream::Enqueue(StreamedTip::ShowData data) {
    tipQue.push_back(std::move(data));
    SetActive(true);
}

void TipStream::UpdateByGameUI(float dt) {
    if (showNextWait > 0) {
        showNextWait -= dt;
    } else if (!tipQue.empty()) {
        StartNext();
    }

    std::erase_if(showing, [&](const Ref<StreamedTip>& tip) {
        // Step runs once per tip and frame, also for a tip that was started just above.
        if (tip->Step(dt)) return false;
        tip->SetActive(false);
        idle.push_back(tip);
        return true;
    });

    SetActive(!showing.empty());
    // With nothing visible, the next queued tip need not wait for the rest of the interval.
    if (showing.empty()) showNextWait = 0;
}

void TipStream::StartNext() {
    StreamedTip* tip = Aquire();
    tip->SetActive(true);
    tip->Start(tipQue.front());
    // Removed only after Start, which reads the front element by reference.
    tipQue.pop_front();
    showing.push_back(tip);
    showNextWait = showInterval;
}

StreamedTip* TipStream::Aquire() {
    if (idle.empty()) return tipTemplate->Clone(GetNode())->Require<StreamedTip>();
    StreamedTip* tip = idle.back().Get();
    idle.pop_back();
    return tip;
}

}  // namespace tyrsk
