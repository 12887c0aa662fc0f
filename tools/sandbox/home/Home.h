#pragma once

#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/BuildUtil.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// A family's clan record and its buildings.
class Home {
public:
    /// Of any member of the family. A villager has one too, for its team to visit.
    static Home& Of(Role& role);

    /// Null when the family has no such building. Good until the next Add or Remove.
    dulm::BuildData* Find(int32_t buildId);
    dulm::BuildData* FirstOf(BuildTypeEnum kind);
    int32_t CountOf(BuildTypeEnum kind) const;

    /// Gives the building its id and tells nobody.
    dulm::BuildData& Add(dulm::BuildData build);
    /// Sends the building's record, and before it the clan's figures that have changed.
    void Announce(const dulm::BuildData& build);
    /// Works the clan's figures out anew from its buildings and members, and sends those that have changed.
    void Recount();
    /// Puts a member, or with null nobody, in a worker's place. The caller announces the building.
    void Staff(dulm::BuildData& build, size_t place, Role* worker);

    /// Whether the pearl lets no more people in.
    bool IsFull();

    void LearnFormula(int32_t id);

    Role& Leader() const { return *leader; }

    dulm::ForceData force;
    std::vector<int32_t> formulas;

private:
    void Found(Role& founder);

    Role* leader = nullptr;
    int32_t lastBuildId = 0;
};

BuildTypeEnum KindOf(const dulm::BuildData& build);
const config::BuildingInfo& InfoOf(const dulm::BuildData& build);
/// From the bound spirit stones, then from the free ones; whole or not at all.
bool PayStones(Role& role, int64_t price);

/// A new building, which is not in the clan's list yet, seeks its place: change its `x` and `z`, or refuse it.
struct PlacingBuilding {
    Role& leader;
    dulm::BuildData& build;
    bool& refused;
};

/// A building has been added, changed or removed, and its owner has been told.
struct BuildingsChanged {
    Role& leader;
};

}  // namespace sandbox
