// The report that greets a player after a long absence. The sandbox's world is never left for long, so a command
// stands in for the absence.

#include <algorithm>

#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "sandbox/Rules.h"
#include "sandbox/family/Kin.h"
#include "sandbox/world/GmCommand.h"
#include "sandbox/world/World.h"

namespace sandbox {
namespace {

constexpr int32_t kLongestSeclusion = 100 * kDaysInAYear;

/// A day gives a point of experience. Nobody dies of old age.
dulm::RoleOfflineSync Seclude(Role& member, int32_t days) {
    member.record.nAge = std::min(member.record.nAge + days, member.Get(Att::Life) * kDaysInAYear);
    member.Send(NET_SIS_other_att_change{member.Id(), Constants::ERA_Age, member.record.nAge});
    member.RefreshAttributes();
    member.GainExp(days);
    return {.dwRoleId = member.Id(),
            .nAge = member.record.nAge,
            .life = member.Get(Att::Life) * kDaysInAYear,
            .nExp = days,
            .nLevel = member.record.nLevel,
            .szName = member.name};
}

}  // namespace

ON(GmCommand) {
    if (event.word != "seclude") return;
    Role& leader = event.role.leader;
    dulm::S2C_ShowRoleOfflineInfo report{std::clamp(event.Number(0), 1, kLongestSeclusion)};
    report.info.push_back(Seclude(leader, report.nTime));
    for (Role* disciple : leader.disciples) report.info.push_back(Seclude(*disciple, report.nTime));
    leader.Send(report);
}

}  // namespace sandbox
