#include "gameCore/data/regions/BreakThroughRegion.h"

#include "gameProtocal/tyrsk/dulm/Breakthrough.h"

namespace tyrsk {

void BreakThroughRegion::AddOrUpdateRoleBreakThrough(const dulm::S2C_InitBreakLevelInfo& data) {
    roleBTPool[data.nRoleId] = {data.nRoleId, data.byBreakLevelId, data.byBreakLevelPlan};
}

void BreakThroughRegion::UpdateRoleBreakThrough(int32_t roleId, int32_t plan, int32_t level) {
    const bool isNew = !roleBTPool.contains(roleId);
    RoleBreakThrough& record = roleBTPool[roleId];
    record.roleId = roleId;
    if (isNew || plan != -1) record.breakPlan = static_cast<uint8_t>(plan);
    if (isNew || level != -1) record.breakLevel = static_cast<uint8_t>(level);
}

const BreakThroughRegion::RoleBreakThrough* BreakThroughRegion::GetRoleBreakThrough(int32_t roleId) const {
    const auto found = roleBTPool.find(roleId);
    return found != roleBTPool.end() ? &found->second : nullptr;
}

}  // namespace tyrsk
