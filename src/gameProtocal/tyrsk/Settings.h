#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: requests the player's stored settings.
struct NET_C2S_Get_Operation_Data {};

/// Server: the stored settings. Only the client can interpret these bytes.
struct NET_S2C_Get_Operation_Data {
    std::vector<uint8_t> data{};  // empty when nothing is stored
};

/// Client: stores the player's settings; there is no reply.
struct NET_C2S_Set_Operation_Data {
    std::vector<uint8_t> data{};
};

/// Client: a GM command; there is no reply.
struct NET_SIC_gm_command {
    FixedText<128> szCommand{};
};

}  // namespace tyrsk
