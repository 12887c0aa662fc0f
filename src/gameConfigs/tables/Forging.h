#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A production recipe (forging, alchemy, crops, produce).
struct Forging {
    int32_t id = 0;  // recipe id
    /// Product quality (1-based index into the per-quality arrays of Attribute and LifeProfessionInfo).
    int32_t quality = 0;
    std::string label1;         // recipe name
    std::string label2;         // name in the recipe tabs
    int32_t forgingSeries = 0;  // series; recipes of one series and quality form one tab group
    int32_t useLv = 0;          // level needed (realm name of that level shown)
    int32_t MoneyType = 0;
    int32_t useMoney = 0;             // money cost
    int32_t ProfessionalLimit = 0;    // LifeProfessionInfo id needed
    std::vector<int32_t> skillLimit;  // skills of which the producer needs one
    std::string skillLimitDec;
    std::vector<int32_t> useItem;  // ingredient item templates
    /// Ingredient counts (paired with useItem; for crops the first is the seed count planted).
    std::vector<int32_t> itemNum;
    int32_t forgingItemType = 0;
    int32_t forgingItemWeight = 0;
    int32_t forgingShowItemId = 0;  // item template shown as the product
    int32_t openDay = 0;
    std::string costText;    // cost description
    int32_t forgingPro = 0;  // base success rate in hundredths of a percent
    int32_t nextEquipId = 0;
    int32_t isShow = 0;
    int32_t isFastBuy = 0;
    int32_t needTime = 0;              // production time in seconds (shown in in-game days)
    int32_t buildType = 0;             // building kind that produces it
    int32_t resId = 0;                 // look of the produce or plant
    std::vector<int32_t> plantGrowth;  // growth phases of a crop (one entry per phase)
    int32_t successfulExp = 0;
    int32_t loseExp = 0;
    int32_t addProfession = 0;
    int32_t recipeId = 0;        // above 0: the recipe must be learnt (recipe item) first
    int32_t proficiencyNum = 0;  // 1: the recipe builds production proficiency (degree shown)
    int32_t needWeaponUpgrade = 0;

    static constexpr const char* CONFIG_FILES[] = {"Forging"};
    static KeyedTable<Forging>& configs();
    static const Forging* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
