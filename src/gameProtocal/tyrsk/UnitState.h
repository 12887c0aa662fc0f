#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

/// Server: the new states of a unit. They replace all old ones.
struct NET_SIS_set_state {
    int32_t dw_role_id{};
    int32_t eState{};  // ES_ bits
};

/// Server: the new role states of a role. They replace all old ones.
struct NET_SIS_set_role_state {
    int32_t dw_role_id{};
    int64_t eState{};  // ERS_ bits
};

/// Server: the new special state of a family member.
struct NET_S2C_set_special_state {
    int32_t dwRoleId{};
    int32_t dwState{};
};

/// Client: ends one state of the controlled unit.
struct C2S_StopState {
    int32_t state{};  // number of the bit (0 to 31) in the ES_ states
    int32_t nRoleId{};
};

/// Server: the hit points of a unit changed, or an attack missed it.
struct NET_SIS_role_hp_change {
    static constexpr int32_t ERHPCC_SkillDamage = 0;
    static constexpr int32_t ERHPCC_BuffDamage = 1;
    static constexpr int32_t ERHPCC_Other = 2;

    int32_t dw_role_id{};
    int32_t eCause{};  // an ERHPCC_ value
    bool bMiss{};
    bool bCrit{};
    bool bAbsorb{};
    bool bParry{};
    int32_t nHPChange{};  // a positive value heals
    int32_t dwSrcRoleID{};
    int32_t dwMisc{};  // the skill id for ERHPCC_SkillDamage
    int32_t dwHeroId{};
};

/// Server: a unit died.
struct NET_SIS_role_dead {
    int32_t dw_role_id{};
    int32_t dwSrcRoleID{};               // the killer
    uint8_t nCanYuandiFuHuo{};           // not 0: do not show the death notice
    uint8_t normal_relive{};             // not 0: the player can revive at the siege, but not in the town
    std::vector<SDeadLootItem> sinfo{};  // the items lost
};

/// Client: requests a revival.
struct NET_SIC_role_revive {
    static constexpr int32_t ERRT_ReturnCity = 0;
    static constexpr int32_t ERRT_Locus = 1;
    static constexpr int32_t ERRT_Accept = 2;
    static constexpr int32_t ERRT_Prison = 3;
    static constexpr int32_t ERRT_Instance = 4;
    static constexpr int32_t ERRT_Yamun = 5;
    static constexpr int32_t ERRT_Perfection = 6;
    static constexpr int32_t ERRT_Normal = 7;
    static constexpr int32_t ERRT_GuildWar = 8;
    static constexpr int32_t ERRT_CoolDown = 9;
    static constexpr int32_t ERRT_FreeLocus = 10;
    static constexpr int32_t ERRT_SBK = 11;
    static constexpr int32_t ERRT_SBKSafe = 12;
    static constexpr int32_t ERRT_Normal_Ex = 13;
    static constexpr int32_t ERRT_Perfection_Ex = 14;
    static constexpr int32_t ERRT_VIP = 15;
    static constexpr int32_t ERRT_Way_Point = 16;

    int32_t eType{};  // an ERRT_ value
    int64_t n64ItemID{};
    int32_t dw_safe_code{};
    bool bAutoRevive{};
};

/// Server: a unit was revived, or the revival failed.
struct NET_SIS_role_revive {
    int32_t dw_error_code{};
    int32_t dw_role_id{};
    int32_t dwMapId{};
    float curPos0{};
    float curPos1{};
    float curPos2{};
};

/// Client: requests another PK mode. Despite its name, it does not change the PK value.
struct NET_SIC_change_pk_value {
    int32_t eState{};  // an ERolePK_ value
};

/// Server: a role's new PK mode.
struct NET_SIS_change_pk_state {
    int32_t dw_role_id{};
    int32_t ePKState{};  // an ERolePK_ value
    int32_t dwError{};
};

/// Server: a role's PK value changed.
struct NET_SIS_change_pk_value {
    int32_t dw_role_id{};
    int32_t iPKValue{};
    int32_t LuckYouLess{};
};

}  // namespace tyrsk
