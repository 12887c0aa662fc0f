#include "gameCore/quests/npc/NpcQuestDetailView.h"

#include "Zevrin.CoreModule/Existing.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/QuestRewards.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/quests/QuestParameter.h"
#include "gameCore/ui/CloseUnless.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/quest/Quest.h"

namespace tyrsk {

using config::QuestTmpl;

COMPONENT(NpcQuestDetailView, GameView) {
    FIELD(title, questText, awardDesc, itemAwards, acceptButton, completeButton);
    HANDLER(OnAcceptClicked, OnCompleteClicked);
}

void NpcQuestDetailView::Show(const config::QuestTmpl& quest) {
    GameUI::Open("NpcQuestDetailView", &quest);
}

bool NpcQuestDetailView::OnBeforeOpen(const Any& param) {
    const QuestTmpl* tmpl = nullptr;
    if (const auto* text = param.TryAs<std::string>()) {
        tmpl = FindQuestByText(*text);
    } else if (const auto* quest = ParamAs<const QuestTmpl*>(param)) {
        tmpl = *quest;
    }
    if (tmpl) Init(*tmpl);
    return tmpl != nullptr;
}

void NpcQuestDetailView::OnOpend() {
    // The reply to an earlier click may arrive now and change the quest. The dialogue would then offer an old step.
    CloseUnless(this, [this] { return Cache<QuestRegion>().GetQuestState(*questTmpl) == questState; });
}

void NpcQuestDetailView::Init(const QuestTmpl& tmpl) {
    questTmpl = &tmpl;
    questState = Cache<QuestRegion>().GetQuestState(tmpl);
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
    const auto rewards =
        QuestItemRewards(*questTmpl, Cache<RoleRegion>().playerRoleProf(), Cache<RoleRegion>().playerRoleSex());
    for (size_t slot = 0; slot < itemAwards.size(); ++slot) {
        itemAwards[slot]->SetActive(slot < rewards.size());
        if (slot < rewards.size()) itemAwards[slot]->SetTmplAndNum(rewards[slot].itemId, rewards[slot].count);
    }
}

void NpcQuestDetailView::OnAcceptClicked() {
    const config::QuestTmpl& quest = Existing(questTmpl);
    NetManager::Send(quest::NET_SIC_npc_accept_quest{.dwNPCID = quest.receiveNpcId, .u16QuestID = int16_t(quest.id)});
    Close();
}

void NpcQuestDetailView::OnCompleteClicked() {
    if (questState != Constants::kQuestState_canFinish) return Tip::Show(StringConfig::GetValue("E_QuestC_5"));
    NetManager::Send(
        quest::NET_SIC_complete_quest{.dwNPCID = questTmpl->CompleteNpcId, .u16QuestID = int16_t(questTmpl->id)});
    Close();
}

}  // namespace tyrsk
