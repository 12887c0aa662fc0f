#pragma once

#include <array>
#include <cstdint>

#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct NET_S2C_all_role_day_clear_three_data;
struct NET_S2C_role_day_clear_three_data;
struct NET_SIS_role_day_clear_two;
struct NET_SIS_role_day_clear_two_data;

/// Two tables of counters that the server resets each day. Their index is an ERDCT_ code. Each change is reported to
/// the hot-fix module. An index outside the table reads as 0 and cannot be written.
class DayCounterRegion {
public:
    uint8_t GetDayClearData(size_t type) const { return type < dayClearData.size() ? dayClearData[type] : 0; }
    void UpdateDayClearData(uint8_t type, uint8_t value);
    void OnInitDayClearData(const NET_SIS_role_day_clear_two& data);
    void OnUpdateDayClearData(const NET_SIS_role_day_clear_two_data& data);

    int32_t GetDayClearThreeData(size_t type) const {
        return type < dayClearThreeData.size() ? dayClearThreeData[type] : 0;
    }
    void UpdateDayClearThreeData(uint8_t type, int32_t value);
    void OnInitDayClearThreeData(const NET_S2C_all_role_day_clear_three_data& data);
    void OnUpdateDayClearThreeData(const NET_S2C_role_day_clear_three_data& data);

private:
    std::array<uint8_t, 100> dayClearData{};
    std::array<int32_t, 10> dayClearThreeData{};
};

}  // namespace tyrsk
