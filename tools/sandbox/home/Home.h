#pragma once

#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/BuildUtil.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// The clan record of a family, which contains its buildings.
class Home {
public:
    /// Returns the home of the family to which `role` belongs. Villagers have a home, too, because players can visit it
    /// when a villager leads their team.
    static Home& Of(Role& role);

    /// Find and FirstOf return null if there is no such building. The pointer is valid until a building is added or
    /// removed.
    dulm::BuildData* Find(int32_t buildId);
    dulm::BuildData* FirstOf(BuildTypeEnum kind);
    int32_t CountOf(BuildTypeEnum kind) const;

    /// Adds a building and gives it an id. Does not notify the client.
    dulm::BuildData& Add(dulm::BuildData build);
    /// Sends the building's record, and those of the clan's totals that have changed.
    void Announce(const dulm::BuildData& build);
    /// Computes the clan's totals again, such as its number of members, and sends those that have changed.
    void Recount();
    /// Gives a place in the building to a member, or to nobody if `worker` is null. Does not send the building's
    /// record.
    void Staff(dulm::BuildData& build, size_t place, Role* worker);

    /// Returns whether the family has as many members, without pets, as its buildings allow.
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
/// Pays with chaos spirit stones first, then with normal ones. Returns false and takes nothing if there are not enough.
bool PayStones(Role& role, int64_t price);

/// Raised before a new building is added. Handlers may change its `x` and `z`, or refuse it.
struct PlacingBuilding {
    Role& leader;
    dulm::BuildData& build;
    bool& refused;
};

/// Raised when a building has been added, changed or removed, and its owner's client has been notified.
struct BuildingsChanged {
    Role& leader;
};

}  // namespace sandbox
