// The purchase of talents for merit.

#include <algorithm>

#include "gameConfigs/constants/AttributeCodes.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"
#include "sandbox/Rules.h"
#include "sandbox/world/Role.h"

namespace sandbox {
namespace {

// Error codes: the client shows the text "E_Error_<code>".
constexpr int32_t kNotPossible = 1;
constexpr int32_t kTooLittleMerit = 6;

}  // namespace

ANSWER(dulm::C2S_BuyTalent) {
    Role* role = RoleOf(session);
    if (!role) return;
    std::vector<int32_t> wanted = request.nTalent;
    std::erase(wanted, 0);

    auto& owned = role->record.sTalent;
    int32_t cost = 0;
    for (const int32_t id : wanted) {
        const auto* talent = config::RoleTalent::Find(id);
        if (!talent || std::ranges::count(owned, id, &dulm::TalentSync::id) > 0) {
            return session.Send(dulm::S2C_BuyTalent{kNotPossible});
        }
        cost += talent->costMerit;
    }
    if (wanted.empty()) return session.Send(dulm::S2C_BuyTalent{kNotPossible});
    if (cost > role->merit) return session.Send(dulm::S2C_BuyTalent{kTooLittleMerit});

    role->merit -= cost;
    for (const int32_t id : wanted) {
        owned.push_back({.id = id, .isActivate = true});
        session.Send(dulm::S2C_UpdateTalentSync{role->Id(), owned.back()});
    }
    session.Send(NET_SIS_other_att_change{role->Id(), Constants::ERA_Merit, role->merit});
    session.Send(dulm::S2C_BuyTalent{});
}

}  // namespace sandbox
