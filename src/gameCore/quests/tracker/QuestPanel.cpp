#include "gameCore/quests/tracker/QuestPanel.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/quests/tracker/QuestPanelListView.h"

namespace tyrsk {

COMPONENT(QuestPanel, Component) {
    OPTIONAL(questList);
    HANDLER(Fold, Expand, Turn);
}

void QuestPanel::OnCreate() {
    Cache<QuestRegion>().AddQuestListener(this);
    Cache<TeamRegion>().AddTeamListener(this);
}

void QuestPanel::OnEnable() {
    ResetState();
    OnTeamMemberChanged();
}

void QuestPanel::OnTeamMemberChanged() {
    constexpr float kQuestHeight = 52;
    constexpr int kShownQuests = 3, kShownInTeam = 2;  // the team's rows need the space below
    if (!questList) return;
    Box& list = *Box::Of(questList->GetNode()->Parent());
    list.SetMaxSize({list.MaxSize().x,
                     kQuestHeight * float(Cache<TeamRegion>().TeamMemberCount() > 0 ? kShownInTeam : kShownQuests)});
}

void QuestPanel::RefreshUI() {
    if (!questList) return;
    std::vector<const config::QuestTmpl*> quests;
    Cache<QuestRegion>().GetShowListQuests(quests);
    questList->SetItems(quests);
}

void QuestPanel::ShowSceneQuest(int32_t instanceQuest) {
    if (instanceQuest == 0) return RefreshUI();
    if (!questList) return;
    questList->ClearItems();
    if (const auto* quest = config::QuestTmpl::Find(instanceQuest)) questList->AddItem(quest);
}

void QuestPanel::Fold() {
    SetPanelFolded(GetNode(), SaveKey, true);
}

void QuestPanel::Expand() {
    SetPanelFolded(GetNode(), SaveKey, false);
}

void QuestPanel::ResetState() {
    RestorePanelFold(GetNode(), SaveKey);
}

}  // namespace tyrsk
