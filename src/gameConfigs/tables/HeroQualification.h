#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A role kind (player kinds, heroes and pets), keyed by the role's type id.
struct HeroQualification {
    int32_t id = 0;                    // role type id
    std::vector<int32_t> attMmin;      // lowest aptitude per aptitude type
    std::vector<int32_t> attMax;       // highest aptitude per aptitude type
    int32_t resetItemId = 0;           // item consumed by washing the aptitudes
    int32_t resetItemNum = 0;          // count of that item needed
    std::vector<int32_t> fixedSkills;  // skills shown in the pet handbook
    std::vector<int32_t> tag;          // handbook filter tags
    std::string PetDec;
    int32_t carryLv = 0;  // role level needed to take the pet into battle
    std::vector<int32_t> addPetSkillNum;
    std::vector<int32_t> addPetSkillPro;
    /// 0 a player kind; otherwise a hero or pet kind (shown with its indexMonsterId icon, level names from
    /// monsterLvDes).
    int32_t heroType = 0;
    int32_t indexMonsterId = 0;  // MonsterTmpl giving the look and icon of a hero or pet
    int32_t quality = 0;         // quality; 11 is shown like a hero
    std::string heroTypeName;
    std::vector<int32_t> spiritRootId;     // spirit roots (the first gives the root shown)
    std::vector<int32_t> spiritRootRange;  // root values shown
    std::vector<int32_t> talentId;         // talents shown
    int32_t portrait = 0;                  // portrait image id
    std::string name;                      // kind name

    static constexpr const char* CONFIG_FILES[] = {"HeroQualification"};
    static KeyedTable<HeroQualification>& configs();
    static const HeroQualification* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
