#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::map {

/// A box on the map that takes whoever enters it elsewhere.
struct tag_map_trigger_info {
    int32_t dw_att_id{};  // trigger id
    int32_t e_type{};
    std::array<float, 3> boxPos{};  // centre
    std::array<float, 3> boxSize{};
    int32_t dw_map_id{};  // destination
    int32_t dw_way_point_id{};
    int32_t dw_quest_id{};
};

/// Server: the transfer triggers of the current map.
struct NET_S2C_sync_map_trigger {
    std::vector<tag_map_trigger_info> sInfo{};
};

/// Client: the player has entered a trigger's box.
struct NET_SIC_role_map_trigger {
    int32_t dwMapID{};
    int32_t dwTriggerID{};
    int32_t dwMisc{};
};

/// Server: the result of entering a trigger.
struct NET_SIS_role_map_trigger {
    int32_t dwError{};
};

/// Client: asks to leave the current instance map.
struct NET_C2G_REQUEST_LEAVE_INSTANCE {};

/// Server: adds a shrinking safe circle to a team-against-team map.
struct NET_S2C_tvt_map_center_pos {
    float fPosX{};
    float fPosZ{};
    float fRadius{};
    float fSpeed{};  // radius lost each second
    float fMinRadius{};
};

}  // namespace tyrsk::map
