#include <sstream>

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameProtocal/tyrsk/Settings.h"
#include "sandbox/Rules.h"
#include "sandbox/combat/Buffs.h"
#include "sandbox/combat/Fight.h"
#include "sandbox/combat/Monsters.h"
#include "sandbox/combat/Skills.h"
#include "sandbox/items/Inventory.h"
#include "sandbox/world/GmCommand.h"
#include "sandbox/world/Travel.h"
#include "sandbox/world/World.h"

namespace sandbox {
namespace {

constexpr double kLargestNumber = std::numeric_limits<int32_t>::max();
constexpr int32_t kFastest = 20;
constexpr float kSummonRadius = 1.5f;

/// The amounts that commands have added to a role's attributes.
struct Boosts : std::map<Att, int32_t> {};

void SetAttribute(Role& role, Att type, int32_t value) {
    if (type <= Att::None || type >= Att::End || value < 0 || role.IsDead()) return;
    if (type == Att::HP && value == 0) return Kill(role, role);
    if (type == Att::HP || type == Att::MP) {
        role.Set(type, value);
    } else {
        role.State<Boosts>()[type] += value - role.Get(type);
    }
    role.RefreshAttributes();
}

void GiveItem(const GmCommand& command) {
    const int32_t id = command.Number(0), count = command.Number(1, 1);
    if (config::ItemTmpl::Find(id) && count > 0) Inventory::Of(command.role).Give(id, count);
}

void GoTo(const GmCommand& command) {
    Map* map = World::Instance().FindMap(command.Number(0));
    if (!map) return;
    const Point point = command.arguments.size() > 2 ? Point(command.arguments[1], command.arguments[2]) : map->birth;
    Travel(command.role.leader, *map, map->IsFree(point) ? point : map->birth);
}

void SummonMonster(const GmCommand& command) {
    Map& map = *command.role.map;
    const auto* kind = config::MonsterTmpl::Find(command.Number(0));
    if (kind) Summon(map, *kind, map.RandomPointNear(command.role.position, kSummonRadius));
}

/// Kills the monster with this id. If `id` is 0, kills all monsters of the map.
void KillMonsters(Role& killer, int32_t id) {
    for (const auto& creature : killer.map->Creatures()) {
        if (creature->map && creature->IsMonster() && (id == 0 || id == creature->Id())) Kill(*creature, killer);
    }
}

}  // namespace

int32_t GmCommand::Number(size_t index, int32_t otherwise) const {
    if (index >= arguments.size()) return otherwise;
    return static_cast<int32_t>(std::clamp(arguments[index], -kLargestNumber, kLargestNumber));
}

ANSWER(NET_SIC_gm_command) {
    Role* leader = RoleOf(session);
    if (!leader || !leader->controlled->map) return;
    GmCommand command{*leader->controlled};
    std::istringstream line(request.szCommand.Text());
    line >> command.word;
    for (double number = 0; line >> number;) command.arguments.push_back(number);
    Raise(command);
}

ON(GmCommand) {
    Role& role = event.role;
    const std::string& word = event.word;
    const int32_t number = event.Number(0);
    if (word == "att") SetAttribute(role, static_cast<Att>(number), event.Number(1, -1));
    if (word == "speed") SetAttribute(role, Att::Speed_XZ, std::clamp(number, 1, kFastest) * kWireScale);
    if (word == "fill" && number > 0 && config::RoleLevelUp::Find(number)) role.SetLevel(number);
    if (word == "exp" && number > 0) role.GainExp(number);
    if (word == "item") GiveItem(event);
    if (word == "goto") GoTo(event);
    if (word == "monster") SummonMonster(event);
    if (word == "killmonster") KillMonsters(role, event.Number(0, -1));
    if (word == "killall") KillMonsters(role, 0);
    if (word == "addbuff") AddBuff(role, number, role);
    if (word == "addskill") Learn(role, number);
    if (word == "invincible") role.SetState(Constants::ES_Invincible, !role.Is(Constants::ES_Invincible));
    if (word == "rolerevive" && role.IsDead()) Revive(role);
}

ON(SummingAttributes) {
    for (const auto& [type, amount] : event.role.State<Boosts>()) event.Add(type, amount);
}

}  // namespace sandbox
