#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/SkillRecords.h"

namespace tyrsk::pet {

/// A pet, disciple or unborn child: its role data and the additional data of pets.
struct tagPetInfo {
    static constexpr uint8_t EHCT_Capture = 1;
    static constexpr uint8_t EHCT_Item = 2;
    static constexpr uint8_t EHCT_Reset = 3;
    static constexpr uint8_t EHCT_Explore = 4;
    static constexpr uint8_t EHCT_FamilyStart = 5;
    static constexpr uint8_t EHCT_Lottery = 6;
    static constexpr uint8_t EHCT_Birth = 7;
    static constexpr uint8_t EHCT_StallBuy = 9;

    static constexpr int32_t EHA_HPDevelop = 0;
    static constexpr int32_t EHA_AttackDevelop = 1;
    static constexpr int32_t EHA_MagicAttackDevelop = 2;
    static constexpr int32_t EHA_SpeedDevelop = 3;
    static constexpr int32_t EHA_DefenseDevelop = 4;
    static constexpr int32_t EHA_BaseDevelop = 6;
    static constexpr int32_t EHA_Life = 7;
    static constexpr int32_t EHA_Loyal = 8;

    static constexpr int32_t HERO_RESET_SKILL_LOCK = 7;

    uint8_t byCreateType{};  // an EHCT_ value
    bool bIsShow{};
    bool bIsBind{};
    std::vector<int32_t> nHeroAtt{};  // indexed by EHA_ value; growth is stored in units of 1/10000
    int32_t dwReviveTime{};
    std::array<int32_t, 5> dwDayClearData{};
    std::array<int16_t, 6> nAttPointAdd{};      // points spent on each primary attribute
    std::array<uint8_t, 6> nAutoAttPointAdd{};  // how new points are divided among the primary attributes
    bool bIsAutoAttPointAdd{};
    /// The lock counters of a wash: by EHA_ value for the aptitudes, at HERO_RESET_SKILL_LOCK for the skills.
    std::array<uint8_t, 8> byLockNum{};
    int16_t nJingJie{};  // realm
    BaseRoleSync baseRole{};
    std::vector<tagSkillMsgInfo> sSkill{};
    std::vector<tagEquip> sEquip{};

    int32_t Identity() const { return baseRole.dwId; }
};

/// Server: all the player's pets.
struct NET_SIS_init_all_pet_info {
    std::vector<tagPetInfo> sInfo{};
};

/// Server: a pet, disciple or unborn child joined the family.
struct NET_SIS_add_pet {
    tagPetInfo sInfo{};
};

/// Server: a pet or disciple left the family.
struct NET_SIS_delete_pet {
    int32_t dwPetID{};
};

/// Client: requests another fight state for a pet or disciple.
struct NET_SIC_pet_start_fighting {
    static constexpr uint8_t EHS_Sleep = 0;
    static constexpr uint8_t EHS_Ready = 1;
    static constexpr uint8_t EHS_Fight = 2;

    int32_t dwPetId{};
    uint8_t eState{};  // an EHS_ value
};

/// Server: the new fight state of a pet or disciple.
struct NET_SIS_pet_start_fighting {
    int32_t dwError{};
    int32_t dwPetId{};
    uint8_t eState{};
};

/// Server: a capture failed, because the creature was too healthy or too far away.
struct NET_S2C_capture_pet_fail {};

}  // namespace tyrsk::pet
