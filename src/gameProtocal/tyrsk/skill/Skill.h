#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::skill {

/// Client: breaks off the controlled role's cast.
struct NET_SIC_skill_interrupt {
    int32_t dwSkillID{};
    int32_t dwRoleId{};
};

/// Server: a unit's cast is broken off.
struct NET_SIS_skill_interrupt {
    int32_t dwRoleId{};
    int32_t dwSkillID{};
};

/// Client: asks a role to forget a skill.
struct NET_SIC_forget_skill {
    int32_t dwSkillID{};
    int32_t dwRoleID{};
};

/// Server: a role's progress in comprehending a skill.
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

/// Server: the activated skills of the library.
struct S2C_InitSkillStore {
    std::vector<int32_t> dwSkillId{};
};

/// Client: activates a library skill, with points or with an item.
struct C2S_ActivateSkillStore {
    int32_t dwSkillId{};
    int64_t n64ItemId{};  // serial of the item, 0 to pay with points
};

/// Server: the result of activating a library skill.
struct S2C_ActivateSkillStore {
    int32_t nError{};
    int32_t dwSkillId{};
};

}  // namespace tyrsk::skill
