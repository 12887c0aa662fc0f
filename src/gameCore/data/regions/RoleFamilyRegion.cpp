/*
 * Stores copies of relatives' records by id and hands them out, with null for an unknown id.
 */
#include "gameCore/data/regions/RoleFamilyRegion.h"

#include "gameProtocal/tyrsk/social/Family.h"

namespace tyrsk {

void RoleFamilyRegion::AddRoleFamilyDatas(const std::vector<social::FamilyRoleSync>& records) {
    if (records.empty()) return;
    // A later record with the same dwId wins, and pointers handed out before keep the old values.
    for (const auto& record : records) roleFamilyDatas[record.dwId] = std::make_shared<social::FamilyRoleSync>(record);
    roleFamilyListeners.NotifyInOrder(&RoleFamilyListener::UpdateRoleFamilyDatas);
}

std::shared_ptr<social::FamilyRoleSync> RoleFamilyRegion::GetRoleFamilyData(int32_t id) const {
    const auto* record = roleFamilyDatas.Find(id);
    return record ? *record : nullptr;
}

}  // namespace tyrsk
