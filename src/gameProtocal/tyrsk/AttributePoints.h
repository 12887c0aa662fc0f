#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: spends points on the six primary attributes.
struct NET_C2S_change_role_att_point {
    std::array<int16_t, 6> nAttPointAdd{};
    int32_t dwHeroId{};  // a pet, or 0 for the leader
};

/// Server: the result of spending points.
struct NET_S2C_change_role_att_point {
    int32_t dw_error_code{};
    int32_t dwHeroId{};
};

/// Client: resets all spent points, so that they can be spent again.
struct NET_C2S_clear_att_point {
    int32_t dwHeroId{};
};

/// Server: the result of resetting the points.
struct NET_S2C_clear_att_point {
    int32_t dw_error_code{};
    int32_t dwHeroId{};
};

/// Client: sets how new points are divided among the primary attributes.
struct NET_C2S_set_auto_add_att_point {
    bool bAuto{};
    std::array<uint8_t, 6> nAttPointAdd{};
    int32_t dwHeroId{};
};

/// Server: how new points are now divided.
struct NET_S2C_set_auto_add_att_point {
    int32_t dw_error_code{};
    bool bAuto{};
    std::array<uint8_t, 6> nAttPointAdd{};
    int32_t dwHeroId{};
};

/// Server: the points spent so far on each primary attribute.
struct NET_S2C_sync_role_att_point {
    std::array<int16_t, 6> nAttPointAdd{};
    int32_t dwHeroId{};
};

}  // namespace tyrsk
