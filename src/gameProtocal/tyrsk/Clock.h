#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: a ping, which keeps the game connection alive.
struct NET_SIC_heartbeat {
    int64_t sendTime{};  // the server's Unix time in ms, as estimated by the client
};

/// Server: the reply to a ping.
struct NET_SIS_heartbeat {
    int64_t sendTime{};  // copied from the ping
};

/// Client: requests the server's time.
struct NET_SIC_synchronize_time {
    int64_t cTime{};  // the client's Unix time in ms
};

/// Server: its time. The client uses it to calculate the difference between the two clocks.
struct NET_SIS_synchronize_time {
    int64_t cTime{};  // copied from the request
    int64_t sTime{};  // the server's Unix time in ms
};

}  // namespace tyrsk
