#pragma once

#include <cstdint>
#include <unordered_map>

#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace dulm {
struct S2C_InitBreakLevelInfo;
}

/// Each role's progress in its breakthrough to the next realm.
class BreakThroughRegion {
public:
    struct RoleBreakThrough {
        int32_t roleId = 0;
        uint8_t breakLevel = 0;
        uint8_t breakPlan = 0;
    };

    void AddOrUpdateRoleBreakThrough(const dulm::S2C_InitBreakLevelInfo& data);
    /// For `plan` and `level`, -1 keeps the old value. In a new record, -1 is stored as 255.
    void UpdateRoleBreakThrough(int32_t roleId, int32_t plan, int32_t level);
    const RoleBreakThrough* GetRoleBreakThrough(int32_t roleId) const;
    void RemoveRoleBreakThrough(int32_t roleId) { roleBTPool.erase(roleId); }

private:
    std::unordered_map<int32_t, RoleBreakThrough> roleBTPool;
};

}  // namespace tyrsk
