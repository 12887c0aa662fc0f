#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::title {

/// One title that the player owns.
struct tagTitleData {
    int32_t dwTitleID{};
    int32_t dwTime{};  // packed server date at which the player received it

    int32_t Identity() const { return dwTitleID; }
};

/// Client: requests the player's titles.
struct NET_SIC_get_role_titles {};

/// Server: all the player's titles.
struct NET_SIS_get_role_titles {
    std::vector<tagTitleData> byData{};
};

/// Client: chooses the three titles to wear.
struct NET_SIC_use_role_title {
    std::array<int32_t, 3> u16TitleID{};  // -1 for an empty slot
};

/// Server: the player received a title.
struct NET_SIS_net_titles {
    int32_t dw_title_id{};
    int32_t dw_time{};  // packed server date at which the player received it
};

/// Server: the player lost a title.
struct NET_SIS_delete_title {
    int32_t dw_title_id{};
};

}  // namespace tyrsk::title
