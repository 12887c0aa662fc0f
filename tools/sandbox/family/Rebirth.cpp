// Reincarnation: the leader starts anew, with the roots and talents that its merit buys.

#include "sandbox/family/Rebirth.h"

#include <utility>

#include "gameConfigs/Constants.h"
#include "gameConfigs/constants/AttributeCodes.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "sandbox/Rules.h"
#include "sandbox/world/World.h"

namespace sandbox {
namespace {

struct Lives {
    int16_t ended = 0;
    /// How the last one ended, while the next has not begun; else 0.
    uint8_t cause = 0;
};

template <class Table>
int32_t MeritFor(std::span<const int32_t> ids) {
    int32_t cost = 0;
    for (const int32_t id : ids) {
        if (const auto* row = Table::Find(id)) cost += row->costMerit;
    }
    return cost;
}

void EarnMerit(Role& leader, int32_t amount) {
    leader.merit += amount;
    leader.Send(NET_SIS_other_att_change{leader.Id(), Constants::ERA_Merit, leader.merit});
}

void ShowRecordOfLife(Role& leader) {
    const auto [ended, cause] = leader.State<Lives>();
    if (cause != 0) leader.Send(dulm::S2C_RoleDeadRecord{.byDeadType = cause, .nBirthNum = int16_t(ended + 1)});
}

}  // namespace

void EndLife(Role& leader, uint8_t cause) {
    const bool isNew = std::exchange(leader.State<Lives>().cause, cause) == 0;
    const auto* level = config::RoleLevelUp::Find(leader.record.nLevel);
    if (isNew && level) EarnMerit(leader, level->meritsRewards);
    ShowRecordOfLife(leader);
}

void CultivateAnew(Role& role) {
    role.record.nCurLevelExp = 0;
    role.SetLevel(1);
}

ANSWER(dulm::C2S_KillSelf) {
    if (Role* leader = RoleOf(session)) EndLife(*leader, Constants::EADT_KillSelf);
}

ON(MapEntered) {
    ShowRecordOfLife(event.role);
}

ANSWER(dulm::C2S_RoleReborn) {
    Role* leader = RoleOf(session);
    if (!leader || leader->State<Lives>().cause == 0) return;
    const CreateForceRoleData& choices = request.cfr;
    const int32_t cost = MeritFor<config::RoleSpiritRoot>({&choices.nRoot, 1}) +
                         MeritFor<config::RoleTalent>(choices.nSelectTalent) +
                         MeritFor<config::FamilyStart>(choices.nSelectFamily);
    if (cost > leader->merit) return ShowRecordOfLife(*leader);

    Lives& lives = leader->State<Lives>();
    lives = {.ended = int16_t(lives.ended + 1)};
    EarnMerit(*leader, -cost);
    TakeChoices(leader->record, choices);
    CultivateAnew(*leader);
    session.Send(S2C_UpdateBaseRoleSync{leader->record});
}

}  // namespace sandbox
