#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A quest.
struct QuestTmpl {
    int32_t id = 0;          // quest id (16-bit on the wire)
    std::string questTitle;  // title (quest lists, NPC dialog entries, quest detail)
    int32_t questType = 0;   // kind; 99 counts as in progress without being accepted
    /// Role level needed to accept it; up to 5 levels below it the quest shows as coming soon; lists prefer lower
    /// levels.
    int32_t questLv = 0;
    std::string npcDesc0;
    std::string npcDesc1;
    std::string npcDesc2;
    std::string questDuringDes;          // summary line while the quest is in progress
    int32_t receiveNpcId = 0;            // NPC template that gives the quest
    int32_t CompleteNpcId = 0;           // NPC template to hand the quest in to
    std::string plotCompleteDes;         // summary line when the quest can be handed in
    std::vector<int32_t> monsterId;      // monster templates to kill (up to 6 slots, paired with monsterNumber)
    int32_t frontTask = 0;               // quest that must be completed first; 0 none
    std::vector<int32_t> monsterNumber;  // kill counts needed per slot of monsterId
    int32_t rewardExp = 0;               // experience reward shown
    int32_t rewardMoney = 0;             // money reward shown
    int32_t rew_yuanbao = 0;             // premium currency reward shown
    std::string reward;                  // reward text of the quest detail
    int32_t rewardItem1 = 0;             // item reward 1 (template id; 0 none)
    int32_t rewardItemNum1 = 0;          // count of item reward 1
    int32_t rewardProfessional1 = 0;     // profession item reward 1 is for; 0 all
    int32_t rewardSex1 = 0;              // sex item reward 1 is for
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
    /// Posthouse near the giving NPC used by automatic questing to travel; 0 walk.
    int32_t sceneMoveId = 0;
    int32_t sceneMoveId2 = 0;  // posthouse near the hand-in NPC used by automatic questing
    int32_t maxAcceptLv = 0;   // above 0: highest role level that may accept it
    /// View opened instead of the plain quest detail (with ":" and the quest id as argument) while the quest is
    /// available or in progress.
    std::string openUi;
    /// View opened when the quest in progress is clicked in the quest panel (a view name, or a view name, ":" and
    /// an argument).
    std::string questView;
    int32_t autoStart = 0;           // not 0: automatic questing starts when the quest is accepted
    int32_t needItem = 0;            // not 0: handing in requires choosing items
    std::vector<int32_t> needPetId;  // handing in requires choosing a pet of one of these kinds
    /// Map in which clicking the quest in progress opens assignMapView instead.
    int32_t assignMapId = 0;
    std::string assignMapView;  // view opened in that map

    static constexpr const char* CONFIG_FILES[] = {"QuestTmpl"};
    static KeyedTable<QuestTmpl>& configs();
    static const QuestTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
