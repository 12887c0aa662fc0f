#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Server: a unit walks from one point to another.
struct NET_SIS_synchronize_walk {
    int32_t dw_role_id{};
    float srcPos0{};
    float srcPos1{};
    float srcPos2{};
    float dstPos0{};
    float dstPos1{};
    float dstPos2{};
    float curTime{};  // duration of the move
    float fXZSpeed{};
    int32_t dw_type_id{};
    bool bIsWalk{};
};

/// Server: a unit stands at a point.
struct NET_SIS_synchronize_stand {
    int32_t dw_role_id{};
    float curPos0{};
    float curPos1{};
    float curPos2{};
    float faceTo0{};
    float faceTo1{};
    int32_t dw_type_id{};
};

/// Server: a skill moves a unit, for example by a push or a teleport.
struct NET_SIS_special_move {
    static constexpr int32_t ESMT_Repel = 1;
    static constexpr int32_t ESMT_Assault = 2;
    static constexpr int32_t ESMT_Teleport = 3;
    static constexpr int32_t ESMT_Pull = 4;
    static constexpr int32_t ESMT_Continue_Teleport = 5;

    int32_t eType{};  // an ESMT_ value
    int32_t dw_role_id{};
    float vDestPos0{};
    float vDestPos1{};
    float vDestPos2{};
    float vDestDir0{};
    float vDestDiry{};
    float vDestDir1{};
    int32_t dwParam{};  // the skill that caused the move
};

/// Client: the controlled unit walks toward a point.
struct NET_SIC_mouse_walk {
    float dstPos0{};
    float dstPos1{};
    float dstPos2{};
    float faceTo0{};
    float faceTo1{};
    int32_t dwMapID{};
    int32_t dwInstanceID{};
    bool bIsWalk{};
    int32_t dwRoleId{};
};

/// Client: the controlled unit stops at a point.
struct NET_SIC_stop_walk {
    float curPos0{};
    float curPos1{};
    float curPos2{};
    float faceTo0{};
    float faceTo1{};
    int32_t dwMapID{};
    int32_t dwInstanceID{};
    int32_t dwRoleId{};
};

/// Server: refuses a move and sends the unit's position on the server.
struct NET_SIS_move_failed {
    int32_t dwError{};
    float curPos0{};
    float curPos1{};
    float curPos2{};
    float faceTo0{};
    float faceTo1{};
    int32_t dwRoleId{};
};

/// Client: requests to stop flying. The message is not registered in the TypeCodeTable.
struct C2S_StopFly {};

}  // namespace tyrsk
