/*
 * Copies the player's point messages into the two arrays and then notifies the listeners, so a
 * callback reads the new values.
 */
#include "gameCore/data/regions/RolePointRegion.h"

#include <algorithm>

#include "gameProtocal/tyrsk/AttributePoints.h"

namespace tyrsk {

void RolePointRegion::UpdatePlayerRolePointData(const NET_S2C_sync_role_att_point& data) {
    // The message must hold at most six values, the size of spentPoints.
    std::ranges::copy(data.nAttPointAdd, spentPoints.begin());
    rolePointListeners.Notify(&RolePointListener::OnRolePointChanged);
}

void RolePointRegion::UpdatePlayerRolePointData(const NET_S2C_set_auto_add_att_point& data) {
    autoPoints = data.nAttPointAdd;
    rolePointListeners.Notify(&RolePointListener::OnRoleAutoPointChanged);
}

}  // namespace tyrsk
