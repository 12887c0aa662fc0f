#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A bounty: a quest from a list that changes.
struct WantedQuestTmpl {
    int32_t id = 0;     // bounty id
    int32_t Level = 0;  // grade, shown as a picture
    int32_t Type = 0;
    int32_t Charge = 0;  // number of kills or items that the bounty needs
    int32_t Attackid = 0;
    int32_t NPCID = 0;
    std::string questText;
    std::string questDes;
    std::string detailedDes;
    int32_t Exp = 0;
    int32_t Bindyuanbao = 0;
    int32_t Gold = 0;
    int32_t Accept_level = 0;  // minimum level of the player
    int32_t Accept_item = 0;
    std::vector<int32_t> rewardItem;     // items as rewards
    std::vector<int32_t> rewardItemNum;  // amount of each item

    static constexpr const char* CONFIG_FILES[] = {"WantedQuestTmpl"};
    static KeyedTable<WantedQuestTmpl>& configs();
    static const WantedQuestTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
