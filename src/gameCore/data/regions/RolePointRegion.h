/*
 * Holds two arrays of six values, and lets listeners hear separately about each of them. The type
 * of the message selects the update overload: one replaces the spent points and the other the
 * automatic shares. Callbacks carry no values, so a listener reads them through the two accessors.
 */
#pragma once

#include <array>
#include <cstdint>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct NET_S2C_set_auto_add_att_point;
struct NET_S2C_sync_role_att_point;

/// The points that the player has spent on the six primary attributes, and each attribute's share of new points.
class RolePointRegion {
public:
    class RolePointListener {
    public:
        virtual void OnRolePointChanged() {}
        virtual void OnRoleAutoPointChanged() {}

    protected:
        ~RolePointListener() = default;
    };

    void AddRolePointListener(RolePointListener* listener) { rolePointListeners.Add(listener); }
    void RemoveRolePointListener(RolePointListener* listener) { rolePointListeners.Remove(listener); }

    // A reference to the live array: a later message changes what the caller sees.
    const std::array<int32_t, 6>& rolePoints() const { return spentPoints; }
    const std::array<uint8_t, 6>& roleAutoPoints() const { return autoPoints; }

    void UpdatePlayerRolePointData(const NET_S2C_sync_role_att_point& data);
    void UpdatePlayerRolePointData(const NET_S2C_set_auto_add_att_point& data);

private:
    ListenerList<RolePointListener> rolePointListeners;
    std::array<int32_t, 6> spentPoints{};
    std::array<uint8_t, 6> autoPoints{};
};

}  // namespace tyrsk
