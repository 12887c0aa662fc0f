#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/SkillRecords.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"

namespace tyrsk {

/// The complete data of a role: the player's own role, a disciple, a pet, an unborn child, or an inspected role.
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
    int32_t dwSpecialState{};  // ES_Bind when bound by a contract, else 0
    int32_t nAge{};            // in days; a year has 360 days
    int32_t nGeneration{};
    int32_t nFlair{};  // aptitude
    int32_t dwSpouseID{};
    int32_t nForceId{};                  // id of its family
    int32_t nWorkState{};                // kind of work in a home building, 0 for no work
    int16_t nRoot{};                     // RoleSpiritRoot id
    std::array<int16_t, 5> nRootAttr{};  // element of each root, 0 for none
    std::array<int16_t, 5> nRootValue{};
    std::array<int16_t, 9> nAppearance{};  // HeaderImage id of each head part
    int32_t dwLearnSkillId{};              // the skill that the role is learning
    int32_t nLearnSkillExp{};
    std::array<dulm::ProfessionData, 7> profession{};  // one entry for each category of professions
    int32_t father{};
    int32_t mother{};
    int32_t grandparent{};
    int32_t dwBirthChild{};  // id of the child that this role expects
    int32_t nBirthTime{};    // only for an unborn child: packed server date of its birth
    uint8_t byBirthOwner{};  // the parent that the child will belong to: 0 mother, 1 father, 2 cannot be changed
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

/// The level and power of one position. No message uses it.
struct SJXPosInfo {
    int32_t m_ePos{};
    uint8_t m_byLevel{};
    int32_t m_dwZhanLi{};
};

/// Has the same fields and the same type code as dulm::TalentSync. The messages use dulm::TalentSync.
struct TalentSync {
    int32_t id{};
    int16_t nInherit{};
    bool isActivate{};
};

/// Has the same fields as dulm::TalentSync, but is not registered in the TypeCodeTable.
struct TalentDataSync {
    int32_t id{};
    int16_t nInherit{};
    bool isActivate{};
};

}  // namespace tyrsk
