#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

/// Server: a unit's whole new set of state bits.
struct NET_SIS_set_state {
    int32_t dw_role_id{};
    int32_t eState{};  // ES_ bits
};

/// Server: a role's whole new set of role-state bits.
struct NET_SIS_set_role_state {
    int32_t dw_role_id{};
    int64_t eState{};  // ERS_ bits
};

/// Server: a family member's new special-state bits.
struct NET_S2C_set_special_state {
    int32_t dwRoleId{};
    int32_t dwState{};
};

/// Client: ends one state of the controlled role.
struct C2S_StopState {
    int32_t state{};  // number (0-31) of the ES_ bit
    int32_t nRoleId{};
};

/// Server: a unit was hit, missed or healed.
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
    int32_t nHPChange{};  // above 0 heals
    int32_t dwSrcRoleID{};
    int32_t dwMisc{};  // the skill, for ERHPCC_SkillDamage
    int32_t dwHeroId{};
};

/// Server: a unit died.
struct NET_SIS_role_dead {
    int32_t dw_role_id{};
    int32_t dwSrcRoleID{};               // the killer
    uint8_t nCanYuandiFuHuo{};           // non-zero: no death notice
    uint8_t normal_relive{};             // non-zero: offer the siege revives instead of the town
    std::vector<SDeadLootItem> sinfo{};  // items lost
};

/// Client: asks to revive.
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

/// Server: a unit stands up again, or the request failed.
struct NET_SIS_role_revive {
    int32_t dw_error_code{};
    int32_t dw_role_id{};
    int32_t dwMapId{};
    float curPos0{};
    float curPos1{};
    float curPos2{};
};

/// Client: asks for another PK mode (not a value, despite its name).
struct NET_SIC_change_pk_value {
    int32_t eState{};  // an ERolePK_ value
};

/// Server: the PK mode now in force for a role.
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
