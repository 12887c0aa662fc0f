/*
 * Shows one toast at a time, requested through Tip::Show or a TipNotice event. Both reach the
 * TippingView of AppGUI, where a new text replaces the old one and restarts the countdown that
 * OnUpdate runs.
 */
#include "gameCore/ui/tips/Tip.h"

#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/BoxGroup.h"
#include "engine/ui/Label.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

constexpr float kFadeSeconds = 0.5f;

}  // namespace

void Tip::Show(std::string_view content, float time) {
    AppGUI::Instance()->TippingView()->Show(content, time);
}

ON(TipNotice) {
    Tip::Show(event.text);
}

COMPONENT(TippingView, BoxPart) {
    FIELD(mText, mCanvasGroup);
}

void TippingView::Show(std::string_view content, float time) {
    if (content.empty()) return;
    mText->SetText(content);
    showTime = time;
    mCanvasGroup->alpha = 1;
    SetActive(true);
}

void TippingView::StepAboveNotices() {
    Vec2 position = foot;
    if (const auto ui = GameUI::Instance(); ui && ui->notices) {
        const Vec2 top = GetBox()->ScreenToLocal(ui->notices->ScreenRect().Max());
        // `top` is relative to this box, so the box's own position is added. The toast never sinks
        // below `foot`.
        position.y = std::max(foot.y, GetBox()->AnchoredPosition().y + top.y);
    }
    GetBox()->SetAnchoredPosition(position);
}

void TippingView::OnUpdate() {
    StepAboveNotices();
    // Opaque until the last half second: with 0.25 seconds left, alpha is 0.5.
    mCanvasGroup->alpha = Clamp01(showTime / kFadeSeconds);
    if (showTime <= 0) SetActive(false);
    showTime = std::max(showTime - Time::Delta(), 0.0f);
}

}  // namespace tyrsk
