#pragma once

#include <memory>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace quest {
struct NET_SIS_Abandon_Reward_Quest;
struct NET_SIS_Accept_Reward_Quest;
struct NET_SIS_Complete_Reward_Quest;
struct NET_SIS_Update_Reward_Quest_List;
}  // namespace quest

/// The bounties on offer, and the results of accepting, completing and abandoning them.
class RewardQuestRegion {
public:
    class RewardQuestListener {
    public:
        virtual void OnQuestUpdate() {}
        virtual void OnQuestAccept(int16_t /*questId*/) {}
        virtual void OnQuestDeleted(int16_t /*questId*/) {}

    protected:
        ~RewardQuestListener() = default;
    };

    void AddRewardQuestListener(RewardQuestListener* listener) { rewardQuestListeners.Add(listener); }
    void RemoveRewardQuestListener(RewardQuestListener* listener) { rewardQuestListeners.Remove(listener); }

    void UpdateRewardQuestList(const quest::NET_SIS_Update_Reward_Quest_List& data);
    void AcceptRewardQuest(const quest::NET_SIS_Accept_Reward_Quest& data);
    /// The next two functions call OnQuestDeleted even when the server refuses.
    void CompleteRewardQuest(const quest::NET_SIS_Complete_Reward_Quest& data);
    void AbandonRewardQuest(const quest::NET_SIS_Abandon_Reward_Quest& data);

    /// Null until the server has sent the first list.
    std::shared_ptr<quest::NET_SIS_Update_Reward_Quest_List> rewardQuest;

private:
    ListenerList<RewardQuestListener> rewardQuestListeners;
};

}  // namespace tyrsk
