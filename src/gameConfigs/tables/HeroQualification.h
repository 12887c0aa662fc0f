#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A kind of role: a kind of leader, disciple or pet.
struct HeroQualification {
    int32_t id = 0;                    // the `dwTypeId` of its roles
    std::vector<int32_t> attMmin;      // minimum of each aptitude
    std::vector<int32_t> attMax;       // maximum of each aptitude
    int32_t resetItemId = 0;           // item that changes the aptitudes randomly
    int32_t resetItemNum = 0;          // amount of that item
    std::vector<int32_t> fixedSkills;  // skills shown in the pet handbook
    std::vector<int32_t> tag;          // categories in the pet handbook
    std::string PetDec;
    int32_t carryLv = 0;  // the player's level from which the pet can fight
    std::vector<int32_t> addPetSkillNum;
    std::vector<int32_t> addPetSkillPro;
    /// 0 for people. Other kinds look like the monster `indexMonsterId`, and their levels have the names in
    /// RoleLevelUp::monsterLvDes.
    int32_t heroType = 0;
    int32_t indexMonsterId = 0;  // MonsterTmpl with the look and the icon
    int32_t quality = 0;         // quality; roles with 11 (celebrities) also look like a monster
    std::string heroTypeName;
    std::vector<int32_t> spiritRootId;     // RoleSpiritRoot ids; only the first is shown
    std::vector<int32_t> spiritRootRange;  // elements of the spirit root
    std::vector<int32_t> talentId;         // RoleTalent ids
    int32_t portrait = 0;                  // icon id of the portrait
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"HeroQualification"};
    static KeyedTable<HeroQualification>& configs();
    static const HeroQualification* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
