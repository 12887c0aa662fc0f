#include "sandbox/activities/DayCounters.h"

#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "sandbox/Rules.h"
#include "sandbox/world/Dates.h"
#include "sandbox/world/World.h"

namespace sandbox {
namespace {

struct DayCounters {
    DateTime day = WallClock().Date();
    NET_SIS_role_day_clear_two all;
};

NET_SIS_role_day_clear_two& CountersOf(Role& role) {
    DayCounters& counters = role.State<DayCounters>();
    if (counters.day != WallClock().Date()) {
        counters = {};
        role.Send(counters.all);
    }
    return counters.all;
}

}  // namespace

int32_t CountToday(Role& role, uint8_t type) {
    return CountersOf(role).byDayClear.at(type);
}

void RaiseCountToday(Role& role, uint8_t type) {
    role.Send(NET_SIS_role_day_clear_two_data{type, ++CountersOf(role).byDayClear.at(type)});
}

ON(Tick) {
    for (Role* role : World::Instance().Online()) CountersOf(*role);
}

ON(InitStateAsked) {
    if (event.region == Constants::ERIT_Other) event.role.Send(CountersOf(event.role));
}

}  // namespace sandbox
