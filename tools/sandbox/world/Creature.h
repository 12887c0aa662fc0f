#pragma once

#include "gameConfigs/tables/MonsterTmpl.h"
#include "sandbox/world/Unit.h"

namespace sandbox {

/// A monster, an NPC or a resource.
class Creature : public Unit {
public:
    Creature(int32_t id, const config::MonsterTmpl& tmpl, Point home);

    void AnnounceTo(Session& session) const override;
    bool IsMonster() const { return tmpl.type == kMonster; }

    const config::MonsterTmpl& tmpl;
    /// Where it was put, and what it wanders around.
    const Point home;
    /// Of a formation: the role who laid it, and its id among that role's.
    int32_t hostId = 0, formationId = 0;

private:
    static constexpr int32_t kMonster = 1;
};

}  // namespace sandbox
