/*
 * Keeps the latest list of reward quests and turns the server's answers into listener calls. An
 * answer carries an error code that goes to RefusedAboveZero, and these functions replace the
 * stored list only when a whole new list arrives.
 */
#include "gameCore/data/regions/RewardQuestRegion.h"

#include "gameCore/data/Route.h"
#include "gameProtocal/tyrsk/quest/RewardQuest.h"

namespace tyrsk {

void RewardQuestRegion::UpdateRewardQuestList(const quest::NET_SIS_Update_Reward_Quest_List& data) {
    // A new object for each message, so a pointer taken earlier keeps the old list.
    rewardQuest = std::make_shared<quest::NET_SIS_Update_Reward_Quest_List>(data);
    rewardQuestListeners.Notify(&RewardQuestListener::OnQuestUpdate);
}

void RewardQuestRegion::AcceptRewardQuest(const quest::NET_SIS_Accept_Reward_Quest& data) {
    // A refused acceptance reaches no listener.
    if (!routes::RefusedAboveZero("E_Quest", data.dwError))
        rewardQuestListeners.Notify(&RewardQuestListener::OnQuestAccept, data.questId);
}

void RewardQuestRegion::CompleteRewardQuest(const quest::NET_SIS_Complete_Reward_Quest& data) {
    rewardQuestListeners.Notify(&RewardQuestListener::OnQuestDeleted, data.questId);
    routes::RefusedAboveZero("E_Quest", data.dwError);
}

void RewardQuestRegion::AbandonRewardQuest(const quest::NET_SIS_Abandon_Reward_Quest& data) {
    rewardQuestListeners.Notify(&RewardQuestListener::OnQuestDeleted, data.questId);
    routes::RefusedAboveZero("E_Quest", data.dwError);
}

}  // namespace tyrsk
