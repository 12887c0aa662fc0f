#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/SkillRecords.h"

namespace tyrsk {

/// Server: every learned skill of the player's roles.
struct NET_SIS_get_role_init_state_skill {
    std::vector<tagSkillMsgInfo> Skill{};
};

struct NET_SIS_add_skill {
    tagSkillMsgInfo Skill{};
};

/// Server: a skill's level, proficiency, cooldown or mode changed.
struct NET_SIS_update_skill {
    tagSkillMsgInfo Skill{};
};

struct NET_SIS_remove_skill {
    int32_t dwSkillID{};
    int32_t dwHeroId{};
};

/// Client: switches the automatic use of a skill on or off. The server decides the new state.
struct NET_C2S_skill_auto_use {
    int32_t dwHeroId{};
    int32_t dwSkillId{};
    bool bAutoUse{};
};

/// Server: whether a skill is now used automatically.
struct NET_S2C_skill_auto_use {
    int32_t dwError{};
    int32_t dwHeroId{};
    int32_t dwSkillId{};
    bool bAutoUse{};
};

struct NET_SIC_learn_skill {
    int32_t dwSkillID{};
    int64_t n64ItemID{};
    int32_t dwLearnHeroId{};
};

struct NET_SIS_learn_skill {
    int32_t dw_error_code{};
    int32_t dwSkillID{};
    int32_t dwLearnHeroId{};
};

struct NET_SIC_level_up_skill {
    int32_t dwSkillID{};
    int64_t n64ItemID{};
    uint8_t byIsUseSkillbook{};
    int32_t dwLearnHeroId{};
};

struct NET_SIS_level_up_skill {
    int32_t dw_error_code{};
    int32_t dwSkillID{};
    uint8_t byIsUseSkillbook{};
    int32_t dwHeroId{};
};

struct NET_C2S_Reset_Skill {
    int32_t dwSkillId{};
};

struct NET_S2C_Reset_Skill_Result {
    int32_t dwSkillId{};
    int32_t nError{};
};

}  // namespace tyrsk
