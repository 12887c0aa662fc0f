#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: asks whether it may go to a cross-server map.
struct NET_C2S_can_connect {
    bool bCross{};
    int32_t nJoinType{};  // kind of cross-server map
};

/// Server: whether the client may cross, and in which direction.
struct NET_S2C_can_connect_ret {
    int32_t dwErrorCode{};
    bool bCross{};  // true: ask to join, false: ask to leave
    int32_t nJoinType{};
};

/// Server: orders the client to hop to another game server.
struct NET_S2C_connect_server {
    int32_t dwPort{};
    FixedText<24> szIP{};
    bool bGuard{};
    FixedUtf8<128> szThirdID{};
    int32_t nThirdType{};
};

/// Client: asks to join a cross-server map.
struct NET_C2S_join_cross_request {
    int32_t nJoinType{};
};

/// Client: asks to leave cross-server play.
struct NET_C2S_quit_cross_request {};

}  // namespace tyrsk
