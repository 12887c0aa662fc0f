#include "gameCore/data/regions/RewardQuestRegion.h"

#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/quest/RewardQuest.h"

namespace tyrsk {
namespace {

bool ShowError(int32_t code) {
    if (code > 0) Tip::Show(StringConfig::GetValue("E_Quest", code));
    return code > 0;
}

}  // namespace

void RewardQuestRegion::UpdateRewardQuestList(const quest::NET_SIS_Update_Reward_Quest_List& data) {
    rewardQuest = std::make_shared<quest::NET_SIS_Update_Reward_Quest_List>(data);
    rewardQuestListeners.Notify(&RewardQuestListener::OnQuestUpdate);
}

void RewardQuestRegion::AcceptRewardQuest(const quest::NET_SIS_Accept_Reward_Quest& data) {
    if (!ShowError(data.dwError)) rewardQuestListeners.Notify(&RewardQuestListener::OnQuestAccept, data.questId);
}

void RewardQuestRegion::CompleteRewardQuest(const quest::NET_SIS_Complete_Reward_Quest& data) {
    rewardQuestListeners.Notify(&RewardQuestListener::OnQuestDeleted, data.questId);
    ShowError(data.dwError);
}

void RewardQuestRegion::AbandonRewardQuest(const quest::NET_SIS_Abandon_Reward_Quest& data) {
    rewardQuestListeners.Notify(&RewardQuestListener::OnQuestDeleted, data.questId);
    ShowError(data.dwError);
}

}  // namespace tyrsk
