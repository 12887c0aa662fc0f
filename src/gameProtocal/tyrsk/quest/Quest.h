#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::quest {

/// One quest in progress.
struct tagIncompleteQuestMsgInfo {
    int16_t u16QuestID{};
    std::array<int16_t, 6> n16CreatureNum{};  // kills of each of its monster targets
};

/// Server: every completed quest.
struct NET_SIS_get_role_init_state_complete_quest {
    std::vector<int16_t> completeQuest{};
};

/// Server: every quest in progress.
struct NET_SIS_get_role_init_state_incomplete_quest {
    std::vector<tagIncompleteQuestMsgInfo> incompleteQuest{};
};

/// Client: accepts a quest at the NPC that gives it.
struct NET_SIC_npc_accept_quest {
    int32_t dwNPCID{};  // the NPC's template
    int16_t u16QuestID{};
    uint8_t bRapidComplete{};
};

/// Server: a quest was accepted, or accepting it failed.
struct NET_SIS_accept_quest {
    int16_t u16QuestID{};
    int32_t dw_error_code{};
};

/// Client: hands a quest in.
struct NET_SIC_complete_quest {
    int32_t dwNPCID{};  // the NPC's template
    int16_t u16QuestID{};
    int32_t dw_safe_code{};
    uint8_t bRapidComplete{};
    int64_t n64ItemId{};  // serial of the item, or id of the disciple, that is submitted
};

/// Server: a quest was completed, or handing it in failed.
struct NET_SIS_complete_quest {
    int16_t u16QuestID{};
    int32_t dw_error_code{};
};

/// Server: a quest is neither completed nor in progress any more.
struct NET_SIS_delete_quest {
    int16_t u16QuestID{};
    int32_t dw_error_code{};
};

/// Server: a new kill count for one target of a quest.
struct NET_SIS_quest_update_kill_creature {
    int16_t u16QuestID{};
    int16_t nCreatureIndex{};
    int16_t n16NewKillNum{};
};

}  // namespace tyrsk::quest
