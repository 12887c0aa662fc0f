/*
 * Keeps the player's accepted and completed quests and works out a quest's state from them, the
 * player's level and QuestTmpl. TryRequestPlayerQuestList sends the requests, the Init functions
 * store the replies, and the UpdateQuestData overloads apply later changes. GetQuestState is the
 * base of the summaries, the quests shown at an NPC and the show list. Both lists are optional:
 * without a value, a list was neither requested nor received, and its quests count as not accepted
 * or not completed.
 */
#include "gameCore/data/regions/QuestRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/quest/Quest.h"

namespace tyrsk {
namespace {

using config::QuestTmpl;
using namespace Constants;

/// A quest counts as coming soon when the player needs at most this many more levels.
constexpr int32_t kCloseLevels = 5;

// A target without a counter has no kills yet: if 10 are needed, a counter of 3 gives 7, and a
// missing counter gives 10. Extra kills make the result negative, so callers compare it with 0.
int32_t KillsLeft(const QuestTmpl& tmpl, const quest::tagIncompleteQuestMsgInfo& progress, size_t target) {
    return tmpl.monsterNumber[target] - (target < progress.n16CreatureNum.size() ? progress.n16CreatureNum[target] : 0);
}

}  // namespace

void QuestRegion::TryRequestPlayerQuestList() {
    // Each list is created empty together with its request, which keeps later calls from sending
    // it again. Until the reply arrives, its quests look as if they were not accepted or not
    // completed.
    if (!playerQuestCompleteList) {
        playerQuestCompleteList.emplace();
        RequestInitState(Constants::ERIT_CompleteQuest);
    }
    if (!playerQuestProgressData) {
        playerQuestProgressData.emplace();
        RequestInitState(Constants::ERIT_IncompleteQuest);
    }
}

void QuestRegion::InitPlayerQuestCompleteList(const quest::NET_SIS_get_role_init_state_complete_quest& data) {
    playerQuestCompleteList.emplace(data.completeQuest.begin(), data.completeQuest.end());
    // A completed quest can open others through frontTask, so a new list can also outdate the
    // summaries of other quests.
    questSummaryCache.clear();
    // The list of completed quests only changes which quests are on offer, as a new level does. So call the listeners
    // as for a new level. OnQuestDataInited would restart a running tutorial.
    OnQuestPlayerRoleLevelChanged();
}

void QuestRegion::InitPlayerQuestList(const quest::NET_SIS_get_role_init_state_incomplete_quest& data) {
    // Starts from an empty map, so accepted quests that the server no longer reports disappear.
    QuestProgressMap& accepted = playerQuestProgressData.emplace();
    for (const auto& record : data.incompleteQuest)
        accepted[record.u16QuestID] = std::make_shared<quest::tagIncompleteQuestMsgInfo>(record);
    questSummaryCache.clear();
    questListeners.Notify(&QuestListener::OnQuestDataInited);
}

// The functions below do not create a missing list, because TryRequestPlayerQuestList would then not request it. The
// requested lists will contain the change.

void QuestRegion::UpdateQuestData(const quest::NET_SIS_complete_quest& data) {
    if (routes::Refused("E_Quest", data.dw_error_code)) return;
    if (playerQuestCompleteList) playerQuestCompleteList->insert(data.u16QuestID);
    if (playerQuestProgressData) playerQuestProgressData->erase(data.u16QuestID);
    NotifyQuestChange(&QuestListener::OnQuestCompleted, data.u16QuestID);
}

void QuestRegion::UpdateQuestData(const quest::NET_SIS_accept_quest& data) {
    if (routes::Refused("E_Quest", data.dw_error_code)) return;
    if (playerQuestProgressData) {
        // Only the id is filled in. NET_SIS_quest_update_kill_creature brings the kill counts
        // later.
        const auto record = std::make_shared<quest::tagIncompleteQuestMsgInfo>();
        record->u16QuestID = data.u16QuestID;
        (*playerQuestProgressData)[data.u16QuestID] = record;
    }
    NotifyQuestChange(&QuestListener::OnQuestAccept, data.u16QuestID);
    const auto* quest = config::QuestTmpl::Find(data.u16QuestID);
    if (quest && quest->autoStart != 0) Raise(AutoQuestAccepted{*quest});
}

void QuestRegion::UpdateQuestData(const quest::NET_SIS_delete_quest& data) {
    if (routes::Refused("E_Quest", data.dw_error_code)) return;
    // The quest also leaves the completed ones, so GetQuestState can offer it again.
    if (playerQuestCompleteList) playerQuestCompleteList->erase(data.u16QuestID);
    if (playerQuestProgressData) playerQuestProgressData->erase(data.u16QuestID);
    NotifyQuestChange(&QuestListener::OnQuestDeleted, data.u16QuestID);
}

void QuestRegion::UpdateQuestData(const quest::NET_SIS_quest_update_kill_creature& data) {
    const QuestProgressPtr record = TryGetQuestProgressData(data.u16QuestID);
    if (!record) return;
    if (data.nCreatureIndex < 0 || data.nCreatureIndex >= std::ssize(record->n16CreatureNum))
        return Logger::Warn("Quest {0} has no kill counter {1}", data.u16QuestID, data.nCreatureIndex);
    // The message carries the new count, which replaces the old one and is not added to it.
    record->n16CreatureNum[data.nCreatureIndex] = data.n16NewKillNum;
    NotifyQuestChange(&QuestListener::OnQuestProgressChanged, data.u16QuestID);
}

void QuestRegion::NotifyQuestChange(void (QuestListener::*notice)(int16_t), int16_t questId) {
    // Must come first, because a listener may ask for the summary. Quests that wait for this one
    // need no refresh: GetQuestSummary does not use the cache for them.
    RefreshQuestSummary(questId);
    questListeners.Notify(notice, questId);
}

void QuestRegion::ClearQuestData() {
    playerQuestCompleteList.reset();
    playerQuestProgressData.reset();
    questSummaryCache.clear();
}

QuestRegion::QuestProgressPtr QuestRegion::TryGetQuestProgressData(int32_t questId) const {
    const QuestProgressPtr* record = playerQuestProgressData ? playerQuestProgressData->Find(questId) : nullptr;
    return record ? *record : nullptr;
}

QuestRegion::QuestProgressPtr QuestRegion::GetRewardQuest() const {
    if (!playerQuestProgressData) return nullptr;
    for (const auto& [id, record] : *playerQuestProgressData) {
        const QuestTmpl* tmpl = QuestTmpl::Find(id);
        if (tmpl && tmpl->questType == kRewardQuestType) return record;
    }
    return nullptr;
}

bool QuestRegion::IsQuestCompleted(int32_t questId) const {
    return playerQuestCompleteList && playerQuestCompleteList->contains(questId);
}

uint8_t QuestRegion::GetQuestState(int32_t questId) const {
    if (const QuestTmpl* tmpl = QuestTmpl::Find(questId)) return GetQuestState(*tmpl);
    if (TryGetQuestProgressData(questId)) return kQuestState_progressing;
    return IsQuestCompleted(questId) ? kQuestState_completed : kQuestState_accept_premise_quest;
}

uint8_t QuestRegion::GetQuestState(const QuestTmpl& tmpl) const {
    // Check the accepted quests first: a bounty that the player has accepted again is also in the list of completed
    // quests.
    if (const QuestProgressPtr record = TryGetQuestProgressData(tmpl.id))
        return IsCanFinishQuest(tmpl, *record) ? kQuestState_canFinish : kQuestState_progressing;
    if (IsQuestCompleted(tmpl.id)) return kQuestState_completed;
    if (tmpl.questType == kStandingQuestType) return kQuestState_progressing;

    const int32_t level = Cache<RoleRegion>().playerRoleLevel();
    // A maxAcceptLv of 0 means no upper limit. A player exactly at the limit can still accept the
    // quest.
    if (tmpl.maxAcceptLv > 0 && level > tmpl.maxAcceptLv) return kQuestState_accept_player_level_too_high;
    const bool frontDone = tmpl.frontTask == 0 || IsQuestCompleted(tmpl.frontTask);
    // With questLv 20 and the front quest done, the quest can be accepted from level 20, is close
    // at levels 15 to 19, and is too high below 15. Without the front quest, a player of level 20
    // or more has to complete that first, and for lower levels the quest is too high.
    if (level >= tmpl.questLv) return frontDone ? kQuestState_canAccept : kQuestState_accept_premise_quest;
    return frontDone && level >= tmpl.questLv - kCloseLevels ? kQuestState_accept_level_close
                                                             : kQuestState_accept_level_too_high;
}

bool QuestRegion::IsCanFinishQuest(const QuestTmpl& tmpl, const quest::tagIncompleteQuestMsgInfo& progress) {
    // A quest without kill targets can be finished at once. The pet and item test below applies
    // only to quests with kill targets.
    if (tmpl.monsterNumber.empty()) return true;
    if (tmpl.monsterNumber.size() > progress.n16CreatureNum.size()) return false;
    for (size_t target = 0; target < tmpl.monsterNumber.size(); ++target) {
        if (KillsLeft(tmpl, progress, target) > 0) return false;
    }
    return tmpl.needPetId.empty() && tmpl.needItem <= 0;
}

std::string QuestRegion::GetQuestSummary(const QuestTmpl& tmpl) {
    const uint8_t state = GetQuestState(tmpl);
    // These states can change without an event about this quest, so the cached summary may be outdated.
    const bool opensLater = state >= kQuestState_accept_level_close && state <= kQuestState_accept_premise_quest;
    const auto cached = questSummaryCache.find(tmpl.id);
    if (cached != questSummaryCache.end() && !opensLater) return cached->second;
    std::string summary = BuildQuestSummary(tmpl, state);
    // Both this test and opensLater rely on the numeric order of the kQuestState_ codes, so
    // renumbering them changes which summaries are cached.
    if (state <= kQuestState_canFinish || state == kQuestState_completed) questSummaryCache[tmpl.id] = summary;
    return summary;
}

std::string QuestRegion::BuildQuestSummary(const QuestTmpl& tmpl, uint8_t state) const {
    const std::string title = tmpl.questTitle + '\n';
    switch (state) {
        case kQuestState_canAccept: return title + StringConfig::GetValue("E_QuestC_9");
        case kQuestState_progressing: {
            // Must come before the record is read, because a quest of this type can be in progress
            // without having one. For other types, this state comes only from an accepted quest.
            if (tmpl.questType == kStandingQuestType) return title + tmpl.questDuringDes;
            const auto kills = TryGetQuestProgressData(tmpl.id)->n16CreatureNum;
            return title + Format(tmpl.questDuringDes, kills[0], kills[1], kills[2], kills[3], kills[4], kills[5]);
        }
        case kQuestState_canFinish: return title + tmpl.plotCompleteDes;
        case kQuestState_accept_level_close:
        case kQuestState_accept_level_too_high: return title + StringConfig::GetFormatValue("E_QuestC_7", tmpl.questLv);
        case kQuestState_accept_premise_quest: return title + StringConfig::GetValue("E_QuestC_8");
        case kQuestState_completed: return title + StringConfig::GetValue("E_QuestC_10");
        default: return {};
    }
}

bool QuestRegion::IsNpcShowQuest(int32_t npcId, const QuestTmpl& tmpl) const {
    if (npcId != tmpl.receiveNpcId && npcId != tmpl.CompleteNpcId) return false;
    const uint8_t state = GetQuestState(tmpl);
    // With receiver 10 and completer 20, a quest on offer shows only at NPC 10, and an accepted
    // one only at NPC 20.
    if (state == kQuestState_canAccept) return npcId == tmpl.receiveNpcId;
    return (state == kQuestState_progressing || state == kQuestState_canFinish) && npcId == tmpl.CompleteNpcId;
}

void QuestRegion::GetNpcQuests(int32_t npcId, std::vector<int32_t>& questIds) const {
    for (const QuestTmpl& tmpl : QuestTmpl::configs()) {
        if (IsNpcShowQuest(npcId, tmpl)) questIds.push_back(tmpl.id);
    }
}

void QuestRegion::GetShowListQuests(std::vector<const QuestTmpl*>& quests) const {
    if (!playerQuestProgressData) return;
    for (const auto& [id, record] : *playerQuestProgressData) {
        if (const QuestTmpl* tmpl = QuestTmpl::Find(id)) quests.push_back(tmpl);
    }

    const QuestTmpl* soonest = nullptr;
    for (const QuestTmpl& tmpl : QuestTmpl::configs()) {
        if (tmpl.questType == kRewardQuestType) continue;  // RewardQuestRegion has the bounties on offer
        const uint8_t state = GetQuestState(tmpl);
        // Cannot repeat a quest from the first loop, because GetQuestState does not return
        // kQuestState_canAccept for an accepted quest.
        if (state == kQuestState_canAccept) quests.push_back(&tmpl);
        if (state == kQuestState_accept_level_close && (!soonest || tmpl.questLv < soonest->questLv)) soonest = &tmpl;
    }
    // The test covers the whole list, so entries that the caller had already put in also keep this
    // fallback out.
    if (quests.empty() && soonest) quests.push_back(soonest);
}

bool QuestRegion::TryGetQuestNeedKillMonsterNum(const QuestTmpl& tmpl, std::span<int32_t> remaining) const {
    // Finished targets, and all targets of a quest that is not accepted, stay at 0.
    std::ranges::fill(remaining, 0);
    const QuestProgressPtr record = TryGetQuestProgressData(tmpl.id);
    bool any = false;
    for (size_t target = 0; record && target < tmpl.monsterNumber.size(); ++target) {
        const int32_t left = KillsLeft(tmpl, *record, target);
        if (left <= 0) continue;
        // Targets beyond the span still count. If 5 and 3 kills are needed, 5 and 1 are done and
        // the span has one element, that element stays 0 and the result is true.
        if (target < remaining.size()) remaining[target] = left;
        any = true;
    }
    return any;
}

bool QuestRegion::TryGetQuestNeedKillMonsters(const QuestTmpl& tmpl, std::set<int32_t>& monsterIds) const {
    const QuestProgressPtr record = TryGetQuestProgressData(tmpl.id);
    // Counts and monster ids are paired by index, so the shorter table sets the limit.
    const size_t targets = std::min(tmpl.monsterNumber.size(), tmpl.monsterId.size());
    bool any = false;
    for (size_t target = 0; record && target < targets; ++target) {
        if (KillsLeft(tmpl, *record, target) <= 0) continue;
        // Adds to what the caller already has in the set. Targets that share a monster give one
        // entry.
        monsterIds.insert(tmpl.monsterId[target]);
        any = true;
    }
    return any;
}

}  // namespace tyrsk
