#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A skill in general, independent of its level.
struct SkillShow {
    int32_t id = 0;  // skill id, without the level that SkillTmpl ids contain
    int32_t profession = 0;
    int32_t UseType = 0;     // 1 active, 2 passive, 3 switched on and off, 4 ended by the button of any skill
    int32_t skillLabel = 0;  // type (kSkillType codes), which determines the slots in the skill bar
    int32_t compositeSkillId = 0;
    int32_t stateParameter = 0;  // state bit (0-31) that the skill switches on; pressing its button again ends it
    int32_t statusIcon = 0;
    int32_t isForget = 0;          // 1: a role can forget the skill
    int32_t skillSpaceType = 0;    // shelf in the library; 0 for none
    int32_t skillSpacePoints = 0;  // price in the library, in library points
    std::string skillSpaceTips;    // description in the library
    std::string skillName;         // name in the library
    int32_t quality = 0;           // quality, for the filter of the library

    static constexpr const char* CONFIG_FILES[] = {"SkillShow"};
    static KeyedTable<SkillShow>& configs();
    static const SkillShow* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
