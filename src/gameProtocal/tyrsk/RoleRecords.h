#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/SkillRecords.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"

namespace tyrsk {

/// The whole record of a role: the player's own, a disciple, a pet, an unborn child or one being inspected.
struct BaseRoleSync {
    int32_t dwId{};
    int32_t dwTypeId{};  // HeroQualification id of a disciple or pet
    FixedText<8> szName{};
    uint8_t bySex{};
    uint8_t eFightState{};  // an EHS_ value
    int16_t nLevel{};
    int64_t nCurLevelExp{};
    std::vector<int32_t> nAtt{};  // indexed by ActorAttrType; empty means all 0
    int32_t nRating{};
    int32_t dwState{};         // ES_ bits
    int32_t dwSpecialState{};  // ES_Bind: bound by a contract
    int32_t nAge{};            // days, 360 to a year
    int32_t nGeneration{};
    int32_t nFlair{};  // aptitude
    int32_t dwSpouseID{};
    int32_t nForceId{};                  // its clan
    int32_t nWorkState{};                // kind of work at a home building, 0 when idle
    int16_t nRoot{};                     // RoleSpiritRoot id
    std::array<int16_t, 5> nRootAttr{};  // element of each root, 0 for none
    std::array<int16_t, 5> nRootValue{};
    std::array<int16_t, 9> nAppearance{};  // HeaderImage id of each head part
    int32_t dwLearnSkillId{};              // the skill being studied
    int32_t nLearnSkillExp{};
    std::array<dulm::ProfessionData, 7> profession{};  // one for each category
    int32_t father{};
    int32_t mother{};
    int32_t grandparent{};
    int32_t dwBirthChild{};  // the unborn child that it carries
    int32_t nBirthTime{};    // packed server date; non-zero only while unborn
    uint8_t byBirthOwner{};  // 0 the mother, 1 the father, 2 fixed
    std::vector<int32_t> childs{};
    std::vector<tagBuffMsgInfo> Buff{};
    std::vector<dulm::TalentSync> sTalent{};

    int32_t Identity() const { return dwId; }
};

/// The new value of one attribute of a role.
struct tagRoleAttValue {
    int32_t eType{};  // an ActorAttrType
    int32_t nValue{};
};

/// A role's id with its name.
struct tagRoleIDName {
    int32_t dwID{};
    FixedUtf8<32> szName{};
};

/// The level and power of one position; no message carries it.
struct SJXPosInfo {
    int32_t m_ePos{};
    uint8_t m_byLevel{};
    int32_t m_dwZhanLi{};
};

/// Laid out like dulm::TalentSync, which is the one in use and owns the type code that they share.
struct TalentSync {
    int32_t id{};
    int16_t nInherit{};
    bool isActivate{};
};

/// Laid out like dulm::TalentSync. Not in the type-code table.
struct TalentDataSync {
    int32_t id{};
    int16_t nInherit{};
    bool isActivate{};
};

}  // namespace tyrsk
