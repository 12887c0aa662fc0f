// Reincarnation by choice. The leader keeps its roots and talents, and only starts its cultivation anew.

#include "gameConfigs/Constants.h"
#include "gameConfigs/constants/AttributeCodes.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "sandbox/Rules.h"
#include "sandbox/world/Role.h"

namespace sandbox {
namespace {

struct Lives {
    int16_t ended = 0;
    bool awaitsRebirth = false;
};

}  // namespace

ANSWER(dulm::C2S_KillSelf) {
    Role* leader = RoleOf(session);
    if (!leader) return;
    Lives& lives = leader->State<Lives>();
    lives.awaitsRebirth = true;
    session.Send(
        dulm::S2C_RoleDeadRecord{.byDeadType = Constants::EADT_KillSelf, .nBirthNum = int16_t(lives.ended + 1)});
}

ANSWER(dulm::C2S_RoleReborn) {
    Role* leader = RoleOf(session);
    if (!leader || !leader->State<Lives>().awaitsRebirth) return;
    Lives& lives = leader->State<Lives>();
    lives = {.ended = int16_t(lives.ended + 1)};
    if (const auto* level = config::RoleLevelUp::Find(leader->record.nLevel)) leader->merit += level->meritsRewards;
    session.Send(NET_SIS_other_att_change{leader->Id(), Constants::ERA_Merit, leader->merit});
    leader->SetLevel(1);
}

}  // namespace sandbox
