#include "gameCore/data/regions/DayCounterRegion.h"

#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/HotFix.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {

namespace {

template <class Value, size_t Count>
void UpdateCounter(std::array<Value, Count>& counters, uint8_t type, Value value, const char* hotFixMethod) {
    if (type >= Count) {
        Logger::Warn("{0}: there is no counter {1}", hotFixMethod, type);
        return;
    }
    if (counters[type] == value) return;
    counters[type] = value;
    HotFix::Call(hotFixMethod, type, value);
}

}  // namespace

void DayCounterRegion::UpdateDayClearData(uint8_t type, uint8_t value) {
    UpdateCounter(dayClearData, type, value, "UpdateDayClearData");
}

void DayCounterRegion::OnInitDayClearData(const NET_SIS_role_day_clear_two& data) {
    for (uint8_t type = 0; type < data.byDayClear.size(); ++type) UpdateDayClearData(type, data.byDayClear[type]);
}

void DayCounterRegion::OnUpdateDayClearData(const NET_SIS_role_day_clear_two_data& data) {
    UpdateDayClearData(data.byType, data.bydata);
}

void DayCounterRegion::UpdateDayClearThreeData(uint8_t type, int32_t value) {
    UpdateCounter(dayClearThreeData, type, value, "UpdateDayClearThreeData");
}

void DayCounterRegion::OnInitDayClearThreeData(const NET_S2C_all_role_day_clear_three_data& data) {
    for (uint8_t type = 0; type < data.dwDayClearThree.size(); ++type)
        UpdateDayClearThreeData(type, data.dwDayClearThree[type]);
}

void DayCounterRegion::OnUpdateDayClearThreeData(const NET_S2C_role_day_clear_three_data& data) {
    UpdateDayClearThreeData(data.byType, data.dwValue);
}

}  // namespace tyrsk
