#pragma once

#include "gameConfigs/tables/MonsterTmpl.h"
#include "sandbox/world/Unit.h"

namespace sandbox {

/// A monster, an NPC, a resource, a formation or a guild's building.
class Creature : public Unit {
public:
    Creature(int32_t id, const config::MonsterTmpl& tmpl, Point home);

    void AnnounceTo(Session& session) const override;
    bool IsMonster() const { return tmpl.type == kMonster; }

    const config::MonsterTmpl& tmpl;
    /// The place where the creature was created. The map's own monsters walk around near it.
    const Point home;
    /// For a formation: the id of the role that placed it, and the number of the formation among those of this role.
    int32_t hostId = 0, formationId = 0;

private:
    static constexpr int32_t kMonster = 1;
};

}  // namespace sandbox
