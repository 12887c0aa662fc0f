#include "gameCore/quests/tracker/PanelFold.h"

#include "engine/anim/Animator.h"
#include "engine/system/Preferences.h"

namespace tyrsk {
namespace {

constexpr int kExpanded = 0;
constexpr int kFolded = 1;
constexpr AnimId kStateParameter = "st";
constexpr AnimId stHash[] = {"mainui_player_guide", "mainui_player_guide_fold"};

}  // namespace

bool IsPanelFolded(const Node* panel) {
    const Animator* animator = panel->Get<Animator>();
    return animator && animator->GetInteger(kStateParameter) == kFolded;
}

void SetPanelFolded(Node* panel, const char* saveKey, bool folded) {
    Animator* animator = panel->Get<Animator>();
    if (!animator) return;
    const int state = folded ? kFolded : kExpanded;
    animator->SetInteger(kStateParameter, state);
    Preferences::SetInt(saveKey, state);
}

void RestorePanelFold(Node* panel, const char* saveKey) {
    Animator* animator = panel->Get<Animator>();
    if (!animator || !Preferences::Has(saveKey)) return;
    const int state = Preferences::GetInt(saveKey);
    if (state != kExpanded && state != kFolded) return;
    animator->SetInteger(kStateParameter, state);
    animator->Play(stHash[state], 0, 1);
}

}  // namespace tyrsk
