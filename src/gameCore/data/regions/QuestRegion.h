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

/// The player's quest book, and the state of every quest that follows from it and the quest table.
class QuestRegion {
public:
    using QuestProgressPtr = std::shared_ptr<quest::tagIncompleteQuestMsgInfo>;
    using QuestProgressMap = OrderedMap<int32_t, QuestProgressPtr>;

    static constexpr int32_t kRewardQuestType = 13;
    /// Always in progress and never offered.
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

    /// Asks for each of the two lists once.
    void TryRequestPlayerQuestList();
    void InitPlayerQuestCompleteList(const quest::NET_SIS_get_role_init_state_complete_quest& data);
    void InitPlayerQuestList(const quest::NET_SIS_get_role_init_state_incomplete_quest& data);
    /// An error code only shows its tip.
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
    /// The accepted reward quest, or null.
    QuestProgressPtr GetRewardQuest() const;

    /// A kQuestState_ code. A quest that the table lacks can be neither accepted nor finished.
    uint8_t GetQuestState(int32_t questId) const;
    uint8_t GetQuestState(const config::QuestTmpl& tmpl) const;
    /// Always for a quest without kills. One that needs a pet or an item besides is handed in through a dialogue.
    static bool IsCanFinishQuest(const config::QuestTmpl& tmpl, const quest::tagIncompleteQuestMsgInfo& progress);
    /// The title and a line about the state. Empty for a quest that the player has outgrown.
    std::string GetQuestSummary(const config::QuestTmpl& tmpl);

    /// Whether the NPC offers the quest or takes it back.
    bool IsNpcShowQuest(int32_t npcId, const config::QuestTmpl& tmpl) const;
    /// These two append.
    void GetNpcQuests(int32_t npcId, std::vector<int32_t>& questIds) const;
    /// The accepted quests, then the acceptable ones; failing both, the one that opens soonest.
    void GetShowListQuests(std::vector<const config::QuestTmpl*>& quests) const;

    /// Whether any kills are left. `remaining` gets them for each target, as far as it reaches.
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
