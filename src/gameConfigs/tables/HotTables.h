/// Tables that only the hot-fix module loads and reads.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A destination of a teleport.
struct HotTransfer {
    int32_t id = 0;
    int32_t transferTitleId = 0;
    std::string transferTitle;
    std::string mapName;
    int32_t sceneMoveId = 0;
    int32_t openDay = 0;
    int32_t needLv = 0;
    std::string notOpenText;

    static constexpr const char* CONFIG_FILES[] = {"HotTransfer"};
    static HotTable<HotTransfer>& configs();
};

/// An offer in the mall.
struct HotMallShop {
    int32_t id = 0;
    int32_t itemId = 0;
    int32_t labelId = 0;
    int32_t costType = 0;
    int32_t price = 0;
    int32_t heroId = 0;

    static constexpr const char* CONFIG_FILES[] = {"HotMallShop"};
    static HotTable<HotMallShop>& configs();
};

/// A description of what the player gets for breaking an item down.
struct HotExplodeDec {
    int32_t id = 0;
    std::string Series;
    int32_t Interface = 0;
    std::string Dec;

    static constexpr const char* CONFIG_FILES[] = {"HotExplodeDec"};
    static HotKeyedTable<HotExplodeDec>& configs();
    static const HotExplodeDec* Find(int32_t key) { return configs().Find(key); }
};

/// An item that improves the chance of an equipment upgrade.
struct HotAuxiliaryPro {
    int32_t id = 0;
    int32_t successfulPro = 0;
    int32_t brokenPro = 0;
    int32_t auxiliarySpecies = 0;
    int32_t auxiliaryNum = 0;
    int32_t special_function = 0;
    int32_t special_function_value_1 = 0;
    int32_t everyCostNum = 0;

    static constexpr const char* CONFIG_FILES[] = {"HotAuxiliaryPro"};
    static HotKeyedTable<HotAuxiliaryPro>& configs();
    static const HotAuxiliaryPro* Find(int32_t key) { return configs().Find(key); }
};

/// A page of the overview of quests.
struct HotQuestView {
    int32_t id = 0;
    std::vector<int32_t> questType;
    std::string questNum;
    std::string questName;

    static constexpr const char* CONFIG_FILES[] = {"HotQuestView"};
    static HotKeyedTable<HotQuestView>& configs();
    static const HotQuestView* Find(int32_t key) { return configs().Find(key); }
};

/// A floor of the tower, with the rewards for the first visit.
struct HotMohunta {
    int32_t id = 0;
    int32_t level = 0;
    std::vector<int32_t> first_reward_ID;
    std::vector<int32_t> first_reward_Num;
    std::string Dec;

    static constexpr const char* CONFIG_FILES[] = {"HotMohunta"};
    static HotKeyedTable<HotMohunta>& configs();
    static const HotMohunta* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
