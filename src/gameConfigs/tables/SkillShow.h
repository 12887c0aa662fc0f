#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// How a skill is shown in skill lists and libraries.
struct SkillShow {
    int32_t id = 0;  // skill id (as in SkillTmpl, without level)
    int32_t profession = 0;
    int32_t UseType = 0;     // 2: the skill button is used by dragging (aimed); other values tap
    int32_t skillLabel = 0;  // 1 special skill (own slot); 99 left out of the skill bar
    int32_t compositeSkillId = 0;
    int32_t stateParameter = 0;  // state bit of the caster (0-31) that interrupts the current cast
    int32_t statusIcon = 0;
    int32_t isForget = 0;          // 1: the skill can be forgotten (forget button shown)
    int32_t skillSpaceType = 0;    // library category; 0 none
    int32_t skillSpacePoints = 0;  // library points needed to activate it
    std::string skillSpaceTips;    // library description (learning time appended after "\n领悟所需时间:")
    std::string skillName;         // name in the library; activation reports the name followed by "已激活"
    int32_t quality = 0;           // quality used by the library's quality filter

    static constexpr const char* CONFIG_FILES[] = {"SkillShow"};
    static KeyedTable<SkillShow>& configs();
    static const SkillShow* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
