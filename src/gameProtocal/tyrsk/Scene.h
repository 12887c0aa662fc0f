#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Server: orders the player onto a map.
struct NET_SIS_goto_new_map {
    int32_t dwMapID{};
    float pos0{};
    float pos1{};
    float pos2{};
    float faceTo0{};
    float faceTo1{};
    int16_t lineId{};
    bool bSameMap{};        // reposition only, when the map id is unchanged
    uint8_t byCrossType{};  // a change makes the client ask for the role's state again
    int32_t dwInstanceID{};
    int32_t dwRoleId{};     // family member to control on arrival, 0 for the own role
    uint8_t byHomeModel{};  // home template of the map, 0 for none
};

/// Client: the map has finished loading.
struct NET_C2S_load_complete {};

/// Server: acknowledges the end of a map load.
struct NET_S2C_load_complete {};

/// Client: asks for the NPCs of the map just loaded.
struct NET_SIC_get_all_map_npc {};

/// Server: the world level.
struct NET_SIS_get_world_level {
    int32_t nLevel{};
};

/// Client: travels by posthouse.
struct NET_SIC_posthouse {
    int32_t dwNPCID{};
    int32_t nIndex{};
    int32_t dwPosID{};  // destination posthouse; its map is this id / 1000
    uint8_t by_type{};
};

/// Server: the result of posthouse travel.
struct NET_SIS_posthouse {
    int32_t dw_error_code{};
};

/// Client: takes control of a member of the family.
struct NET_C2S_ControlRoleStart {
    int32_t nRoleId{};
};

/// Client: gives up control of a member of the family.
struct NET_C2S_ControlRoleEnd {
    int32_t nRoleId{};
};

/// Server: confirms that control of a role began.
struct NET_S2C_ControlRoleStart {
    int32_t nRoleId{};
};

/// Server: confirms that control of a role ended.
struct NET_S2C_ControlRoleEnd {
    int32_t nRoleId{};
};

/// Client: the point looked at while the view is dragged away from the own role.
struct C2S_LookRemoteView {
    float posX{};
    float posZ{};
};

}  // namespace tyrsk
