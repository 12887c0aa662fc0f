#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A quest.
struct QuestTmpl {
    int32_t id = 0;  // quest id; messages store it in 16 bits
    std::string questTitle;
    int32_t questType = 0;  // type; 99 is in progress even if it has not been accepted
    /// The minimum level of the player. The quest is announced from five levels below it.
    int32_t questLv = 0;
    std::string npcDesc0;
    std::string npcDesc1;
    std::string npcDesc2;
    std::string questDuringDes;          // summary while the quest is in progress
    int32_t receiveNpcId = 0;            // MonsterTmpl id of the NPC that gives the quest
    int32_t CompleteNpcId = 0;           // MonsterTmpl id of the NPC that completes the quest
    std::string plotCompleteDes;         // summary when the quest can be completed
    std::vector<int32_t> monsterId;      // up to six kinds of monsters that the player must kill
    int32_t frontTask = 0;               // quest that must be completed before; 0 for none
    std::vector<int32_t> monsterNumber;  // number of kills for each of these monsters
    int32_t rewardExp = 0;               // experience as a reward
    int32_t rewardMoney = 0;             // money as a reward
    int32_t rew_yuanbao = 0;             // jade as a reward
    std::string reward;                  // description of the reward
    int32_t rewardItem1 = 0;             // item 1 as a reward; 0 for none
    int32_t rewardItemNum1 = 0;          // amount of item 1
    int32_t rewardProfessional1 = 0;     // profession that gets item 1; 0 for all
    int32_t rewardSex1 = 0;              // sex that gets item 1; 7 for both
    int32_t rewardItem2 = 0;
    int32_t rewardItemNum2 = 0;
    int32_t rewardProfessional2 = 0;
    int32_t rewardSex2 = 0;
    int32_t rewardItem3 = 0;
    int32_t rewardItemNum3 = 0;
    int32_t rewardProfessional3 = 0;
    int32_t rewardSex3 = 0;
    int32_t rewardItem4 = 0;
    int32_t rewardItemNum4 = 0;
    int32_t rewardProfessional4 = 0;
    int32_t rewardSex4 = 0;
    /// Posthouse near the NPC that gives the quest. Automatic questing teleports there. 0 to walk.
    int32_t sceneMoveId = 0;
    int32_t sceneMoveId2 = 0;  // the same for the NPC that completes the quest
    int32_t maxAcceptLv = 0;   // above 0: maximum level of a player who accepts the quest
    /// The window that the NPC opens for a quest in progress, instead of the usual one. It gets the quest's id as its
    /// parameter.
    std::string openUi;
    /// The window that a click in the quest panel opens while the quest is in progress, as "name" or "name:parameter".
    std::string questView;
    int32_t autoStart = 0;           // not 0: automatic questing starts when the player accepts the quest
    int32_t needItem = 0;            // item that the player must hand in; 0 for none
    std::vector<int32_t> needPetId;  // not empty: the player must hand in a disciple, of any kind
    /// On this map, a click in the quest panel opens `assignMapView` instead.
    int32_t assignMapId = 0;
    std::string assignMapView;  // see assignMapId

    static constexpr const char* CONFIG_FILES[] = {"QuestTmpl"};
    static KeyedTable<QuestTmpl>& configs();
    static const QuestTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
