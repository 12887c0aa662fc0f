#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

namespace quest {
struct NET_SIS_accept_quest;
struct NET_SIS_complete_quest;
struct NET_SIS_delete_quest;
struct NET_SIS_get_role_init_state_complete_quest;
struct NET_SIS_get_role_init_state_incomplete_quest;
struct NET_SIS_quest_update_kill_creature;
struct tagIncompleteQuestMsgInfo;
}  // namespace quest

/// The player's accepted and completed quests, and the state of every quest, which depends on them and on QuestTmpl.
class QuestRegion {
public:
    using QuestProgressPtr = std::shared_ptr<quest::tagIncompleteQuestMsgInfo>;
    using QuestProgressMap = OrderedMap<int32_t, QuestProgressPtr>;

    static constexpr int32_t kRewardQuestType = 13;
    /// A quest of this type is in progress until it is completed, and is never offered.
    static constexpr int32_t kStandingQuestType = 99;

    class QuestListener {
    public:
        virtual void OnQuestDataInited() {}
        virtual void OnQuestCompleted(int16_t /*questId*/) {}
        virtual void OnQuestProgressChanged(int16_t /*questId*/) {}
        virtual void OnQuestAccept(int16_t /*questId*/) {}
        virtual void OnQuestDeleted(int16_t /*questId*/) {}
        virtual void OnQuestPlayerRoleLevelChanged() {}

    protected:
        ~QuestListener() = default;
    };

    void AddQuestListener(QuestListener* listener) { questListeners.Add(listener); }
    void RemoveQuestListener(QuestListener* listener) { questListeners.Remove(listener); }

    /// Requests the accepted and the completed quests, but each list only once.
    void TryRequestPlayerQuestList();
    void InitPlayerQuestCompleteList(const quest::NET_SIS_get_role_init_state_complete_quest& data);
    void InitPlayerQuestList(const quest::NET_SIS_get_role_init_state_incomplete_quest& data);
    /// If the message has an error code, only shows its tip.
    void UpdateQuestData(const quest::NET_SIS_complete_quest& data);
    void UpdateQuestData(const quest::NET_SIS_accept_quest& data);
    void UpdateQuestData(const quest::NET_SIS_delete_quest& data);
    void UpdateQuestData(const quest::NET_SIS_quest_update_kill_creature& data);
    void OnQuestPlayerRoleLevelChanged() { questListeners.Notify(&QuestListener::OnQuestPlayerRoleLevelChanged); }
    void ClearQuestData();

    /// The accepted quests. Null until they have been requested.
    const QuestProgressMap* PlayerQuestProgressData() const {
        return playerQuestProgressData ? &*playerQuestProgressData : nullptr;
    }
    QuestProgressPtr TryGetQuestProgressData(int32_t questId) const;
    /// The accepted bounty, or null.
    QuestProgressPtr GetRewardQuest() const;

    /// Returns a kQuestState_ code. For a quest without a QuestTmpl record, never returns kQuestState_canAccept or
    /// kQuestState_canFinish.
    uint8_t GetQuestState(int32_t questId) const;
    uint8_t GetQuestState(const config::QuestTmpl& tmpl) const;
    /// Returns whether the quest needs no more kills. If a quest needs kills and also a pet or an item, always returns
    /// false, because the player hands in the pet or the item through a dialogue.
    static bool IsCanFinishQuest(const config::QuestTmpl& tmpl, const quest::tagIncompleteQuestMsgInfo& progress);
    /// The title and a line about the state. "" when the player's level is too high to accept the quest.
    std::string GetQuestSummary(const config::QuestTmpl& tmpl);

    /// Whether the player can now accept the quest from this NPC, or has accepted it and must report to this NPC.
    bool IsNpcShowQuest(int32_t npcId, const config::QuestTmpl& tmpl) const;
    /// The next two functions append to the list.
    void GetNpcQuests(int32_t npcId, std::vector<int32_t>& questIds) const;
    /// The accepted quests, then those that the player can accept, without bounties on offer. If there are none, the
    /// next quest that will open soon.
    void GetShowListQuests(std::vector<const config::QuestTmpl*>& quests) const;

    /// Whether the quest needs more kills. Writes the missing kills of each target into `remaining`, as far as its size
    /// allows.
    bool TryGetQuestNeedKillMonsterNum(const config::QuestTmpl& tmpl, std::span<int32_t> remaining = {}) const;
    bool TryGetQuestNeedKillMonsters(const config::QuestTmpl& tmpl, std::set<int32_t>& monsterIds) const;

private:
    bool IsQuestCompleted(int32_t questId) const;
    std::string BuildQuestSummary(const config::QuestTmpl& tmpl, uint8_t state) const;
    void RefreshQuestSummary(int32_t questId) { questSummaryCache.erase(questId); }
    void NotifyQuestChange(void (QuestListener::*notice)(int16_t), int16_t questId);

    ListenerList<QuestListener> questListeners;
    std::optional<std::set<int32_t>> playerQuestCompleteList;
    std::optional<QuestProgressMap> playerQuestProgressData;
    std::unordered_map<int32_t, std::string> questSummaryCache;
};

}  // namespace tyrsk
