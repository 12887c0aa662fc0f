#include "gameCore/quests/tracker/QuestPanel.h"

#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"
#include "engine/system/Preferences.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/quests/tracker/QuestPanelListView.h"

namespace tyrsk {
namespace {

constexpr int kExpanded = 0;
constexpr int kFolded = 1;
constexpr AnimId kStateParameter = "st";
constexpr AnimId stHash[] = {"mainui_player_guide", "mainui_player_guide_fold"};

}  // namespace

COMPONENT(QuestPanel, Component) {
    OPTIONAL(questList);
    HANDLER(Fold, Expand);
}

void QuestPanel::OnCreate() {
    mAnimator = GetNode()->Get<Animator>();
    DataCache::Instance().AddQuestListener(this);
}

void QuestPanel::RefreshUI() {
    if (!questList) return;
    std::vector<const config::QuestTmpl*> quests;
    DataCache::Instance().GetShowListQuests(quests);
    questList->SetItems(quests);
}

void QuestPanel::ShowSceneQuest(int32_t instanceQuest) {
    if (instanceQuest == 0) return RefreshUI();
    if (!questList) return;
    questList->ClearItems();
    if (const auto* quest = config::QuestTmpl::Find(instanceQuest)) questList->AddItem(quest);
}

void QuestPanel::Fold() {
    ChangeState(kFolded);
}

void QuestPanel::Expand() {
    ChangeState(kExpanded);
}

void QuestPanel::ChangeState(int state) {
    if (!mAnimator) return;
    mAnimator->SetInteger(kStateParameter, state);
    Preferences::SetInt(SaveKey, state);
}

void QuestPanel::ResetState() {
    if (!mAnimator || !Preferences::Has(SaveKey)) return;
    const int state = Preferences::GetInt(SaveKey);
    if (state != kExpanded && state != kFolded) return;
    mAnimator->SetInteger(kStateParameter, state);
    mAnimator->Play(stHash[state], 0, 1);
}

}  // namespace tyrsk
