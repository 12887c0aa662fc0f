#include "Zevrin.CoreModule/Clock.h"
#include "gameProtocal/tyrsk/Clock.h"
#include "sandbox/Rules.h"

namespace sandbox {

ANSWER(NET_SIC_heartbeat) {
    session.Send(NET_SIS_heartbeat{.sendTime = request.sendTime});
}

ANSWER(NET_SIC_synchronize_time) {
    session.Send(NET_SIS_synchronize_time{.cTime = request.cTime, .sTime = Clock::UtcNow().UnixMilliseconds()});
}

}  // namespace sandbox
