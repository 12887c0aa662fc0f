#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::quest {

/// One quest in progress.
struct tagIncompleteQuestMsgInfo {
    int16_t u16QuestID{};
    std::array<int16_t, 6> n16CreatureNum{};  // number of kills for each target of the quest
};

/// Server: all completed quests.
struct NET_SIS_get_role_init_state_complete_quest {
    std::vector<int16_t> completeQuest{};
};

/// Server: all quests in progress.
struct NET_SIS_get_role_init_state_incomplete_quest {
    std::vector<tagIncompleteQuestMsgInfo> incompleteQuest{};
};

/// Client: accepts a quest from an NPC.
struct NET_SIC_npc_accept_quest {
    int32_t dwNPCID{};  // template id of the NPC
    int16_t u16QuestID{};
    uint8_t bRapidComplete{};
};

/// Server: a quest was accepted, or accepting it failed.
struct NET_SIS_accept_quest {
    int16_t u16QuestID{};
    int32_t dw_error_code{};
};

/// Client: completes a quest at an NPC.
struct NET_SIC_complete_quest {
    int32_t dwNPCID{};  // template id of the NPC
    int16_t u16QuestID{};
    int32_t dw_safe_code{};
    uint8_t bRapidComplete{};
    int64_t n64ItemId{};  // serial of the item, or id of the disciple, that the player hands over
};

/// Server: a quest was completed, or completing it failed.
struct NET_SIS_complete_quest {
    int16_t u16QuestID{};
    int32_t dw_error_code{};
};

/// Server: removes a quest from the completed quests and from the quests in progress.
struct NET_SIS_delete_quest {
    int16_t u16QuestID{};
    int32_t dw_error_code{};
};

/// Server: the new number of kills for one target of a quest.
struct NET_SIS_quest_update_kill_creature {
    int16_t u16QuestID{};
    int16_t nCreatureIndex{};
    int16_t n16NewKillNum{};
};

}  // namespace tyrsk::quest
