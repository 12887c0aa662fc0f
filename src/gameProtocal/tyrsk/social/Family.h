#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::social {

/// One relative of a role.
struct FamilyRoleSync {
    int32_t dwId{};
    int16_t nLevel{};
    int32_t nAge{};  // in days
    int32_t dwOwnerId{};

    int32_t Identity() const { return dwId; }
};

/// Client: requests a role's relatives.
struct C2S_GetFamilyRoleList {
    int32_t dwRoleId{};
};

/// Server: a role's relatives.
struct S2C_GetFamilyRoleList {
    std::vector<FamilyRoleSync> data{};
};

/// Server: a child was born to two roles.
struct S2C_AddChild {
    int32_t dwMotherId{};
    int32_t dwFatherId{};
    int32_t dwChildId{};
};

}  // namespace tyrsk::social
