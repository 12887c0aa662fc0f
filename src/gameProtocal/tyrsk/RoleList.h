#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"

namespace tyrsk {

/// One role of the account, for the list on the role screen.
struct tagSimRole {
    tagAvatarAtt Avatar{};
    tagAvatarEquip AvatarEquip{};
    FixedText<32> szRoleName{};
    int32_t dw_role_id{};
    int32_t dwMapID{};
    uint8_t byLevel{};
    uint8_t byRebirthLv{};
    int32_t eClassType{};
    tagDisplaySet sDisplaySet{};
    int32_t nAge{};           // in days; a year has 360 days
    int32_t nForceRoleNum{};  // cultivators in the family
    int32_t nForceTime{};     // age of the family in days
    uint8_t byForceLv{};      // family level
};

/// Client: requests the account's roles on the entered server.
struct NET_SIC_enum_role {
    int32_t dw_world_name_crc{};  // id of the entered server
};

/// Server: the account's roles.
struct NET_SIS_enum_role {
    int32_t dw_error_code{};
    int32_t dwSafeCodeCrc{};
    int32_t dwTimeReset{};
    int32_t dwTimeLastLogin{};
    int32_t dwIPLast{};
    int32_t dw_ip{};
    int32_t b_need_verify{};
    int32_t dwYuanBao{};
    int32_t nCreateSpecialFlag{};
    uint8_t nClassOpen0{};
    uint8_t nClassOpen1{};
    uint8_t nClassOpen2{};
    uint8_t nClassOpen3{};
    int32_t nMerit{};  // merit points that a new role may spend on spirit roots and talents
    std::vector<tagSimRole> bySimpleInfo{};
};

/// Client: enters the game with a role.
struct NET_SIC_select_role {
    int32_t dw_role_id{};
    int32_t dw_verification_code_crc{};
};

/// Server: the result of entering the game with a role.
struct NET_SIS_select_role {
    int32_t dw_error_code{};
    int32_t dw_role_id{};
};

/// The player's choices for a new family leader, at the start and at each rebirth.
struct CreateForceRoleData {
    FixedText<4> surname{};
    FixedText<32> familyGenealogy{};          // one character for each generation
    std::array<int16_t, 9> nAppearance{};     // picture id of each head part
    int32_t nRoot{};                          // number of spirit roots, 0 for the sky root
    std::array<int32_t, 5> nRootType{};       // elements 1-8 ascending, then zeros
    std::array<int32_t, 10> nSelectTalent{};  // RoleTalent ids, then zeros
    std::array<int32_t, 10> nSelectFamily{};  // FamilyStart ids, then zeros
};

/// Client: creates a role.
struct NET_SIC_create_role {
    FixedText<32> szRoleName{};
    int32_t eStatus{};
    tagAvatarAtt AvatarAtt{};
    int32_t eClassType{};
    int32_t eCreateFlag{};
    CreateForceRoleData cfr{};
};

/// Server: the result of creating a role.
struct NET_SIS_create_role {
    int32_t dw_error_code{};
    std::vector<tagSimRole> bySimRoleInfo{};  // on success, the new role is the first entry
};

}  // namespace tyrsk
