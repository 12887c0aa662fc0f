#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: the ping that keeps the game channel alive.
struct NET_SIC_heartbeat {
    int64_t sendTime{};  // Unix ms on the server's clock, as the client estimates it
};

/// Server: the answer to a ping.
struct NET_SIS_heartbeat {
    int64_t sendTime{};  // echoed from the ping
};

/// Client: asks for the server's clock.
struct NET_SIC_synchronize_time {
    int64_t cTime{};  // the client's Unix ms when sending
};

/// Server: its clock, from which the client measures its own offset.
struct NET_SIS_synchronize_time {
    int64_t cTime{};  // echoed from the request
    int64_t sTime{};  // the server's Unix ms when answering
};

}  // namespace tyrsk
