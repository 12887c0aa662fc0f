#pragma once

#include "gameConfigs/tables/QuestTmpl.h"
#include "sandbox/world/Role.h"

// The quests of a leader. These functions send each change to the client.

namespace sandbox {

/// Bounties are accepted at the bounty board, and can be repeated.
inline bool IsBounty(const config::QuestTmpl& quest) {
    return quest.questType == 13;
}

bool HoldsQuest(Role& role, int16_t questId);
/// Accepts a quest without checking whether the role is allowed to accept it.
void AcceptQuest(Role& role, int16_t questId);
/// Completes a quest. `handedIn` is the serial of the item or the id of the disciple that the player hands in. Returns
/// 0, or an "E_Quest" error code that the caller must send to the client.
int32_t CompleteQuest(Role& role, int16_t questId, int64_t handedIn);
/// Removes a quest, so that it counts as never accepted.
void DeleteQuest(Role& role, int16_t questId);

struct QuestCompleted {
    Role& role;
    const config::QuestTmpl& quest;
};

}  // namespace sandbox
