#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Server: sends the player to a map.
struct NET_SIS_goto_new_map {
    int32_t dwMapID{};
    float pos0{};
    float pos1{};
    float pos2{};
    float faceTo0{};
    float faceTo1{};
    int16_t lineId{};
    bool bSameMap{};        // only move the player if the map id is unchanged
    uint8_t byCrossType{};  // when this value changes, the client requests the role's data again
    int32_t dwInstanceID{};
    int32_t dwRoleId{};     // the family member to control on the new map, 0 for the player's role
    uint8_t byHomeModel{};  // layout of the home map, 0 for none
};

/// Client: the map has finished loading.
struct NET_C2S_load_complete {};

/// Server: confirms NET_C2S_load_complete.
struct NET_S2C_load_complete {};

/// Client: requests the NPCs of the map that was just loaded.
struct NET_SIC_get_all_map_npc {};

/// Server: the world level.
struct NET_SIS_get_world_level {
    int32_t nLevel{};
};

/// Client: travels from one posthouse to another.
struct NET_SIC_posthouse {
    int32_t dwNPCID{};
    int32_t nIndex{};
    int32_t dwPosID{};  // id of the destination; its map is this id / 1000
    uint8_t by_type{};
};

/// Server: the result of travelling by posthouse.
struct NET_SIS_posthouse {
    int32_t dw_error_code{};
};

/// Client: starts to control a family member.
struct NET_C2S_ControlRoleStart {
    int32_t nRoleId{};
};

/// Client: stops controlling a family member.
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

/// Client: the centre of the view, sent while the player moves the view away from the role.
struct C2S_LookRemoteView {
    float posX{};
    float posZ{};
};

}  // namespace tyrsk
