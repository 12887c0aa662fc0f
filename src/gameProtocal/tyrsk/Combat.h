#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/SkillRecords.h"

namespace tyrsk {

/// Client: casts a skill.
struct NET_SIC_skill {
    int32_t dwMapID{};
    int32_t dwTargetRoleID{};
    int32_t dwSkillID{};
    int32_t dwSerial{};
    float vDesPos0{};
    float vDesPos1{};
    float vDesPos2{};
    float vFaceDir0{};
    float vFaceDir1{};
    int64_t n64ItemId{};  // serial of the item consumed, 0 for none
    int32_t dwRoleId{};   // the caster
};

/// Server: a unit casts a skill, or the server refuses a cast of the controlled unit.
struct NET_SIS_skill {
    int32_t dwSrcRoleID{};
    int32_t dwTarRoleID{};
    int32_t dwSkillID{};
    int32_t dw_error_code{};  // 0 on success; 81 shows no error message
    float vDesPos0{};
    float vDesPos1{};
    float vDesPos2{};
    float vFaceDir0{};
    float vFaceDir1{};
    int32_t dwHeroId{};
    int32_t dwErrVal{};
    uint8_t byEquipPos{};  // not 0: the flying treasure worn in this slot attacks instead
};

/// Client: starts or stops automatic fighting.
struct NET_SIC_start_hang {
    bool bStart{};
};

/// Server: a projectile starts.
struct NET_S2C_Skill_Bullet {
    int32_t dwID{};
    int32_t dwOwnerID{};
    int32_t dwSkillID{};
    int32_t dwUnitID{};  // the target; 0 for a projectile that flies from vPos to vDestPos
    float vPos0{};
    float vPos1{};
    float vPos2{};
    float vDestPos0{};
    float vDestPos1{};
    float vDestPos2{};
    int32_t time{};  // flight time in milliseconds, for a flight without a target unit
    bool bIsEffect{};
};

/// Server: a projectile ends. The message is not registered in the TypeCodeTable.
struct NET_S2C_Del_Skill_Bullet {
    int32_t dwID{};
};

/// Server: a unit gained a buff.
struct NET_SIS_add_role_buffer {
    int32_t dw_role_id{};
    tagBuffMsgInfo Buff{};
};

/// Server: the time or the stack count of a buff changed.
struct NET_SIS_update_role_buffer {
    int32_t dw_role_id{};
    tagBuffMsgInfo Buff{};
};

/// Server: a buff ended.
struct NET_SIS_remove_role_buffer {
    int32_t dw_role_id{};
    int32_t dwBuffTypeID{};
};

/// Server: a cooldown starts now.
struct NET_SIS_update_skill_cool_down {
    int32_t dwSkillID{};
    int32_t nCoolDown{};  // milliseconds
};

}  // namespace tyrsk
