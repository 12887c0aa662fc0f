#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/QuestRewards.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/quests/QuestParameter.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/quest/Quest.h"

namespace tyrsk {

using config::QuestTmpl;

/// Where a quest is read, accepted and handed in. Opens with its template, or with its id as a text.
class NpcQuestDetailView : public GameView {
    DECLARED(NpcQuestDetailView);

    bool OnBeforeOpen(const Any& param) override;
    void Init(const QuestTmpl& tmpl);
    void ShowItemAwards();
    void OnAcceptClicked();
    void OnCompleteClicked();

    Ref<Label> title;
    Ref<Label> questText;
    Ref<Label> awardDesc;
    std::vector<Ref<ItemTmplImage>> itemAwards;
    Ref<Button> acceptButton;
    Ref<Button> completeButton;

    const QuestTmpl* questTmpl = nullptr;
    /// As it was when the view opened.
    uint8_t questState = 0;
};

COMPONENT(NpcQuestDetailView, GameView) {
    FIELD(title, questText, awardDesc, itemAwards, acceptButton, completeButton);
    HANDLER(OnAcceptClicked, OnCompleteClicked);
}

bool NpcQuestDetailView::OnBeforeOpen(const Any& param) {
    const auto* text = param.TryAs<std::string>();
    const QuestTmpl* tmpl = text ? FindQuestByText(*text) : param.AsOr<const QuestTmpl*>();
    if (tmpl) Init(*tmpl);
    return tmpl != nullptr;
}

void NpcQuestDetailView::Init(const QuestTmpl& tmpl) {
    questTmpl = &tmpl;
    questState = DataCache::Instance().GetQuestState(tmpl);
    title->SetText(tmpl.questTitle);
    awardDesc->SetText(tmpl.reward);
    ShowItemAwards();

    if (questState > Constants::kQuestState_canFinish) return;
    const std::string* textByState[] = {&tmpl.npcDesc0, &tmpl.npcDesc1, &tmpl.npcDesc2};
    questText->SetText(*textByState[questState]);
    acceptButton->SetActive(questState == Constants::kQuestState_canAccept);
    completeButton->SetActive(questState == Constants::kQuestState_canFinish);
}

void NpcQuestDetailView::ShowItemAwards() {
    const DataCache& cache = DataCache::Instance();
    const auto rewards = QuestItemRewards(*questTmpl, cache.playerRoleProf(), cache.playerRoleSex());
    for (size_t slot = 0; slot < itemAwards.size(); ++slot) {
        itemAwards[slot]->SetActive(slot < rewards.size());
        if (slot < rewards.size()) itemAwards[slot]->SetTmplAndNum(rewards[slot].itemId, rewards[slot].count);
    }
}

void NpcQuestDetailView::OnAcceptClicked() {
    NetManager::Send(
        quest::NET_SIC_npc_accept_quest{.dwNPCID = questTmpl->receiveNpcId, .u16QuestID = int16_t(questTmpl->id)});
    Close();
}

void NpcQuestDetailView::OnCompleteClicked() {
    if (questState != Constants::kQuestState_canFinish) return Tip::Show(StringConfig::GetValue("E_QuestC_5"));
    NetManager::Send(
        quest::NET_SIC_complete_quest{.dwNPCID = questTmpl->CompleteNpcId, .u16QuestID = int16_t(questTmpl->id)});
    Close();
}

}  // namespace tyrsk
