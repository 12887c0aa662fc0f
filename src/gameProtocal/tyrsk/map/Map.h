#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::map {

/// A box on the map. A player who enters it is moved to another place.
struct tag_map_trigger_info {
    int32_t dw_att_id{};  // trigger id
    int32_t e_type{};
    std::array<float, 3> boxPos{};  // centre of the box
    std::array<float, 3> boxSize{};
    int32_t dw_map_id{};  // the destination map
    int32_t dw_way_point_id{};
    int32_t dw_quest_id{};
};

/// Server: the triggers of the current map.
struct NET_S2C_sync_map_trigger {
    std::vector<tag_map_trigger_info> sInfo{};
};

/// Client: the player has entered the box of a trigger.
struct NET_SIC_role_map_trigger {
    int32_t dwMapID{};
    int32_t dwTriggerID{};
    int32_t dwMisc{};
};

/// Server: the result of NET_SIC_role_map_trigger.
struct NET_SIS_role_map_trigger {
    int32_t dwError{};
};

/// Client: requests to leave the current instance map.
struct NET_C2G_REQUEST_LEAVE_INSTANCE {};

/// Server: adds a safe circle that shrinks, on a map where teams fight each other.
struct NET_S2C_tvt_map_center_pos {
    float fPosX{};
    float fPosZ{};
    float fRadius{};
    float fSpeed{};  // how much the radius shrinks each second
    float fMinRadius{};
};

}  // namespace tyrsk::map
