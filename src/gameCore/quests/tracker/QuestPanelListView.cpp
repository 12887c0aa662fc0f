#include "gameCore/quests/tracker/QuestPanelListView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

using config::QuestTmpl;
using namespace Constants;

void StartAutoQuest(const QuestTmpl& quest) {
    if (CPlayerEntity* player = GameScene::CurrentPlayer()) player->StartAutoQuest(&quest);
}

void ContinueQuest(const QuestTmpl& quest, int32_t mapId) {
    if (quest.assignMapId == mapId) return GameUI::Open(quest.assignMapView);
    if (!quest.questView.empty()) return GameUI::Open(quest.questView);
    StartAutoQuest(quest);
}

}  // namespace

/// A row with a quest's summary. A click starts the quest's next step, or shows why there is none.
class QuestPanelListViewItem : public ScrollItemsViewItem {
public:
    Ref<Label> questDesc;

private:
    DECLARED(QuestPanelListViewItem);

    void OnItemSourceChanged() override {
        if (const auto* quest = Item<QuestTmpl>()) questDesc->SetText(Cache<QuestRegion>().GetQuestSummary(*quest));
    }

    void OnClicked() {
        const auto* quest = Item<QuestTmpl>();
        const GameScene* scene = GameScene::Current();
        if (!quest || !scene) return;
        switch (Cache<QuestRegion>().GetQuestState(*quest)) {
            case kQuestState_canAccept:
            case kQuestState_canFinish: return StartAutoQuest(*quest);
            case kQuestState_progressing: return ContinueQuest(*quest, scene->SceneMapId);
            case kQuestState_accept_level_close:
            case kQuestState_accept_level_too_high: return Tip::Show(StringConfig::GetValue("E_QuestC_4"));
            case kQuestState_accept_premise_quest: return Tip::Show(StringConfig::GetValue("E_QuestC_8"));
            case kQuestState_completed: return Tip::Show(StringConfig::GetValue("E_QuestC_10"));
            default: return;
        }
    }
};

COMPONENT(QuestPanelListViewItem, ScrollItemsViewItem) {
    FIELD(questDesc);
    HANDLER(OnClicked);
}

COMPONENT(QuestPanelListView, CustomListView) {}

float QuestPanelListView::GetItemSpace(const Any& itemSource) {
    const auto* quest = ItemAs<QuestTmpl>(itemSource);
    if (!quest) return CustomListView::GetItemSpace(itemSource);

    const auto [entry, isNew] = itemSpaceCache.try_emplace(Cache<QuestRegion>().GetQuestSummary(*quest));
    if (isNew) {
        GetItemTemplate()->GetNode()->Get<QuestPanelListViewItem>()->questDesc->SetText(entry->first);
        entry->second = CustomListView::GetItemSpace(itemSource);
    }
    return entry->second;
}

}  // namespace tyrsk
