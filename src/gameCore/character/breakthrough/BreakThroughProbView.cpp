/*
 * Walks a role's figure along a progress bar from checkpoint to checkpoint of a breakthrough. The
 * list of checkpoints belongs to BreakThroughUtil and is read anew through Course(). Opening the
 * window measures the bar, places the marks and starts at index 0; SetCurrentIndex then sets the
 * target, OnUpdate moves the figure, and on arrival the window asks BreakThroughUtil for the
 * checkpoint and stands still until StartPlay runs again.
 */
#include "gameCore/character/breakthrough/BreakThroughProbView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/character/figures/RoleUILoader.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace tyrsk {
namespace {

// In layout units per second, so a stretch of 240 units takes two seconds.
constexpr float kCourseSpeed = 120;
constexpr float kSuccessMarkSeconds = 0.5f;

const std::vector<int32_t>& Course() {
    return BreakThroughUtil::Instance().CheckPoints();
}

void PlaceAtX(Box* box, float x) {
    box->SetAnchoredPosition({x, box->AnchoredPosition().y});
}

}  // namespace

COMPONENT(BreakThroughProbView, GameView) {
    FIELD(passSkeletons, passNames, player, imgProgFill, textRates, successTip);
}

/// Does not open if the breakthrough has ended while the layout was loading, because nothing would close the window
/// later.
bool BreakThroughProbView::OnBeforeOpen(const Any&) {
    return !Course().empty();
}

void BreakThroughProbView::OnOpend() {
    const auto role = Cache<RoleRegion>().GetRoleData(BreakThroughUtil::Instance().RoleID());
    player->SetRoleData(role);
    const auto [spirit, mana, physique] = role ? SuccessRates::Shown(*role) : SuccessRates();
    // The labels in textRates must be in the order spirit, mana, physique. Without role data the
    // default rates are shown.
    for (size_t i = 0; const float rate : {spirit, mana, physique}) textRates.at(i++)->SetText(Format("{0:F0}%", rate));
    ResetPassState();
    SetCurrentIndex(0);
}

/// Also ends the breakthrough's course, because a change of map can close this window during a course.
void BreakThroughProbView::OnClosed() {
    playing = false;
    BreakThroughUtil::Instance().EndCourse();
}

void BreakThroughProbView::ResetPassState() {
    successTip->SetActive(false);
    Box* bar = imgProgFill->GetBox();
    // The width and position read below are valid only after the layout has run, and every
    // checkpoint is derived from them.
    bar->LayOutNow();
    startX = bar->AnchoredPosition().x - bar->Width() / 2;
    EndX = startX + bar->Width();
    SetPlayerPos(startX);
    for (size_t i = 0; i < passSkeletons.size(); ++i) {
        // Marks beyond the length of the course are hidden and get no position or name.
        passSkeletons[i]->SetActive(i < Course().size());
        if (i >= Course().size()) continue;
        PlaceAtX(passSkeletons[i]->GetBox(), CheckpointX(i));
        passNames.at(i)->SetText(BreakThroughUtil::CheckpointName(Course()[i]));
    }
}

// Divides the bar into equal stretches, with a checkpoint at the end of each, so the last one is
// at EndX. For a bar from -300 to 300 and three checkpoints, they are at -100, 100 and 300. The
// course must not be empty.
float BreakThroughProbView::CheckpointX(size_t index) const {
    return startX + (EndX - startX) / float(Course().size()) * float(index + 1);
}

void BreakThroughProbView::SetCurrentIndex(int32_t index) {
    currentPassIndex = index;
    PlayPassAni();
    StartPlay();
}

void BreakThroughProbView::PlayPassAni() {
    for (int32_t i = 0; const auto& mark : passSkeletons) {
        // Marks before the current index count as passed; the current one and those after it stay
        // idle.
        mark->GetSkeleton().SetAnimation(i++ < currentPassIndex ? "act_stand" : "act_idle", true);
    }
}

void BreakThroughProbView::StartPlay() {
    playing = true;
    targetPosX = CheckpointX(size_t(currentPassIndex));
    player->PlayAni("act_walk", true);
}

void BreakThroughProbView::OnUpdate() {
    if (!playing) return;
    const float x = Box::Of(player->GetNode())->AnchoredPosition().x + kCourseSpeed * Time::Delta();
    // Stops the figure exactly at the checkpoint even if a long frame carries x past it. Arrival
    // is tested with the unclamped x, because the clamped one could never exceed the target.
    SetPlayerPos(std::min(x, targetPosX));
    if (x <= targetPosX) return;
    // Cleared before the request, so that the following frames do not ask for the same checkpoint
    // again.
    playing = false;
    player->PlayAni("act_dazuo", true);
    BreakThroughUtil::Instance().AskForCheckpoint(Course().at(size_t(currentPassIndex)));
}

void BreakThroughProbView::SetPlayerPos(float x) {
    PlaceAtX(Box::Of(player->GetNode()), x);
    imgProgFill->SetFillAmount((x - startX) / (EndX - startX));
}

void BreakThroughProbView::PlaySuccess() {
    // targetPosX is the checkpoint last walked to. Once StartPlay has run for the next index, the
    // mark would appear at the next checkpoint instead.
    PlaceAtX(Box::Of(successTip.Get()), targetPosX);
    successTip->SetActive(true);
    After(kSuccessMarkSeconds, [this] { successTip->SetActive(false); });
}

}  // namespace tyrsk
