#include "support/game/KillsOf.h"

#include "sandbox/Rules.h"
#include "sandbox/world/Kills.h"
#include "sandbox/world/Role.h"

namespace sandbox {
namespace {

struct Tally {
    int kills = 0;
};

ON(CreatureKilled) {
    ++event.leader.State<Tally>().kills;
}

}  // namespace
}  // namespace sandbox

int support::KillsOf(sandbox::Role& leader) {
    return leader.State<sandbox::Tally>().kills;
}
