#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::dulm {

/// A role's grade and experience in one life profession.
struct ProfessionData {
    int32_t nId{};  // category (1-7) * 1000 + grade
    int32_t nExp{};
};

/// One talent of a role.
struct TalentSync {
    int32_t id{};        // RoleTalent id
    int16_t nInherit{};  // how many more times it can be inherited
    bool isActivate{};
};

/// Server: one life profession of a role changed.
struct S2C_UpdateProfessionData {
    int32_t dwRoleId{};
    ProfessionData data{};
};

/// Client: buys talents with merit points.
struct C2S_BuyTalent {
    std::vector<int32_t> nTalent{};  // ten entries: RoleTalent ids, then zeros
};

/// Server: the result of buying talents.
struct S2C_BuyTalent {
    int32_t nError{};
};

/// Server: a role gained a talent, or one of its talents changed.
struct S2C_UpdateTalentSync {
    int32_t dwRoleId{};
    TalentSync data{};
};

/// Server: a role lost a talent.
struct S2C_RemoveTalent {
    int32_t dwRoleId{};
    int32_t nTalentId{};
};

/// Server: a role's spirit roots changed.
struct S2C_ChangeRoot {
    int32_t dwRoleId{};
    int16_t nRoot{};
    std::array<int16_t, 5> nRootAttr{};
    std::array<int16_t, 5> nRootValue{};
};

}  // namespace tyrsk::dulm
