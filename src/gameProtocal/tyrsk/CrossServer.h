#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: requests permission to enter or leave a cross-server map.
struct NET_C2S_can_connect {
    bool bCross{};
    int32_t nJoinType{};  // kind of cross-server map
};

/// Server: whether the player may enter or leave a cross-server map.
struct NET_S2C_can_connect_ret {
    int32_t dwErrorCode{};
    bool bCross{};  // true: the client should request to enter, false: to leave
    int32_t nJoinType{};
};

/// Server: makes the client connect to another game server.
struct NET_S2C_connect_server {
    int32_t dwPort{};
    FixedText<24> szIP{};
    bool bGuard{};
    FixedUtf8<128> szThirdID{};
    int32_t nThirdType{};
};

/// Client: requests to enter a cross-server map.
struct NET_C2S_join_cross_request {
    int32_t nJoinType{};
};

/// Client: requests to leave a cross-server map.
struct NET_C2S_quit_cross_request {};

}  // namespace tyrsk
