#pragma once

#include "gameConfigs/tables/QuestTmpl.h"
#include "sandbox/world/Role.h"

// A leader's quest book. Every change reaches the client.

namespace sandbox {

/// Such a quest is taken at the board, and as often as that allows.
inline bool IsBounty(const config::QuestTmpl& quest) {
    return quest.questType == 13;
}

bool HoldsQuest(Role& role, int16_t questId);
/// Without any check.
void AcceptQuest(Role& role, int16_t questId);
/// `handedIn` is the serial of the item, or the id of the disciple, that the quest takes. A refusal is returned as its
/// code of "E_Quest", and not sent.
int32_t CompleteQuest(Role& role, int16_t questId, int64_t handedIn);
/// As if it had never been accepted.
void DeleteQuest(Role& role, int16_t questId);

struct QuestCompleted {
    Role& role;
    const config::QuestTmpl& quest;
};

}  // namespace sandbox
