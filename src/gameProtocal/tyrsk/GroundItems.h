#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Server: an item on the ground. If the client already has its serial, only its owner and team change.
struct NET_SIS_synchronize_item {
    int64_t n64_serial{};
    int32_t dwOwnerID{};  // -1 for no owner
    int32_t dwTeamID{};   // -1 for no team
    int32_t dw_data_id{};
    int16_t n_num{};
    float vPos0{};
    float vPos2{};
    uint8_t byQuality{};
    uint8_t bExclusive{};
    uint8_t bBestEquip{};
    int32_t dwDropTime{};
    int32_t dwPickUpTime{};  // packed server date; from then on, every player may pick the item up
    int32_t dwShowTime{};    // packed server date; before it, nobody may pick the item up
};

/// Server: items disappeared from the ground.
struct NET_SIS_role_ground_item_disappear {
    std::vector<int64_t> n64_serial{};
};

/// Client: picks an item up.
struct NET_SIC_role_pickup_item {
    int64_t n64_serial{};
};

/// Server: the result of picking an item up.
struct NET_SIS_role_pickup_item {
    int64_t n64_serial{};
    int32_t dw_error_code{};
    int32_t nValue{};
};

}  // namespace tyrsk
