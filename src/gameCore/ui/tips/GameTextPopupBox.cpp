#include "gameCore/ui/tips/GameTextPopupBox.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerRouter.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/ui/PopupPlacement.h"
#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

namespace tyrsk {
namespace {

constexpr float kHideAfterPressSeconds = 0.15f;
/// Added to the height of the description to get the height of the panel.
constexpr float kHeightAllowance = 10;

/// Returns whether the player has pressed the interface in this frame. Escape counts as a press too, because it closes
/// the window that the tooltip belongs to.
bool InterfaceWasPressed() {
    if (Input::GetKeyDown(KeyCode::Escape)) return true;
    const PointerRouter& router = PointerRouter::Instance();
    const bool mouseDown =
        Input::GetMouseButtonDown(MouseButton::Left) || Input::GetMouseButtonDown(MouseButton::Right);
    return (mouseDown && router.IsOverUi()) || std::ranges::any_of(Input::Touches(), [&](const Touch& touch) {
               return touch.phase == Touch::Phase::Began && router.IsOverUi(touch.finger);
           });
}

}  // namespace

COMPONENT(GameTextPopupBox, BoxPart) {
    FIELD(popupPanel, descText, minHeight);
    OPTIONAL(cornerText);
}

void GameTextPopupBox::ShowItem(std::string_view descStr, std::string_view lockStr, Vec2 sp, Vec2 pivot) {
    CancelDelayHide();
    shownFrame = Time::FrameCount();
    SetActive(true);
    descText->SetText(descStr);
    if (cornerText) cornerText->SetText(lockStr);
    PlacePopup(*popupPanel, sp, pivot);
    FitVertically();
}

void GameTextPopupBox::ShowItem(std::string_view descStr, std::string_view lockStr, Vec2 sp) {
    ShowItem(descStr, lockStr, sp, PivotTowardsMiddle(sp));
}

void GameTextPopupBox::ShowItem(std::string_view descStr, std::string_view lockStr, const Box* src) {
    const Vec2 pivot = PivotTowardsMiddle(src->ScreenRect().Center());
    ShowItem(descStr, lockStr, PointBeside(*src, pivot), pivot);
}

std::string GameTextPopupBox::TextOf(const GameItemGrid& slot) {
    return ItemPopupTextBuilder::Build(slot);
}

std::string GameTextPopupBox::TextOf(const config::ItemTmpl& tmpl) {
    return ItemPopupTextBuilder::GetItemTmplPopupShowText(tmpl);
}

std::string GameTextPopupBox::LockTextOf(const GameItemGrid& slot) {
    return slot.IsEmpty() ? "" : Constants::LockStateNames[slot.item()->byBind];
}

void GameTextPopupBox::FitVertically() {
    const float textHeight = descText->GetBox()->PreferredHeight(popupPanel->Width());
    FitPopupVertically(*popupPanel, std::max(minHeight, textHeight + kHeightAllowance));
}

void GameTextPopupBox::Hide() {
    CancelDelayHide();
    SetActive(false);
}

void GameTextPopupBox::DelayHide(float delayTime) {
    hideDelayTime = std::max(delayTime, 0.0f);
}

void GameTextPopupBox::OnUpdate() {
    // The press that showed the tooltip is still reported in this frame. Ignore it.
    if (shownFrame != Time::FrameCount() && InterfaceWasPressed()) {
        DelayHide(kHideAfterPressSeconds);
    } else if (hideDelayTime != kNoHide) {
        hideDelayTime -= Time::Delta();
        if (hideDelayTime <= 0) Hide();
    }
}

}  // namespace tyrsk
