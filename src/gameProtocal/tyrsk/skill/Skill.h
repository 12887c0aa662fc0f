#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::skill {

/// Client: interrupts the skill that the controlled unit is casting.
struct NET_SIC_skill_interrupt {
    int32_t dwSkillID{};
    int32_t dwRoleId{};
};

/// Server: a unit's skill was interrupted while casting.
struct NET_SIS_skill_interrupt {
    int32_t dwRoleId{};
    int32_t dwSkillID{};
};

/// Client: lets a role forget a skill.
struct NET_SIC_forget_skill {
    int32_t dwSkillID{};
    int32_t dwRoleID{};
};

/// Server: a role's progress in learning a skill.
struct S2C_UpdateSkillLearn {
    int32_t dwRoleId{};
    int32_t dwSkillId{};
    int32_t nExp{};
};

/// Client: chooses a skill's cultivation mode.
struct C2S_SkillChangeState {
    int32_t dwRoleId{};
    int32_t dwSkillId{};
    uint8_t byState{};
};

/// Server: a skill's new cultivation mode.
struct S2C_SkillChangeState {
    int32_t nError{};
    int32_t dwRoleId{};
    int32_t dwSkillId{};
    uint8_t byState{};
};

/// Server: the activated skills of the family's library.
struct S2C_InitSkillStore {
    std::vector<int32_t> dwSkillId{};
};

/// Client: activates a skill in the family's library, with library points or an item.
struct C2S_ActivateSkillStore {
    int32_t dwSkillId{};
    int64_t n64ItemId{};  // serial of the item, 0 to use points
};

/// Server: the result of activating a skill in the family's library.
struct S2C_ActivateSkillStore {
    int32_t nError{};
    int32_t dwSkillId{};
};

}  // namespace tyrsk::skill
