#pragma once

#include <map>

#include "Zevrin.CoreModule/Runtime.h"
#include "sandbox/world/Map.h"
#include "sandbox/world/Role.h"

namespace tyrsk {
struct CreateForceRoleData;
struct NET_SIC_create_role;
}  // namespace tyrsk

namespace sandbox {

struct Account;

/// All roles and maps. Neither ever goes away, so pointers to them are good for the sandbox's life.
class World : public Singleton<World> {
public:
    static constexpr int32_t kStartMap = 1001;

    /// A leader of that account, with its first disciples, in the start map. A face that the request leaves out is
    /// drawn at random.
    Role& FoundFamily(Account& account, const NET_SIC_create_role& request);
    /// With a random face and full health. An `id` other than 0 comes from NextRoleId.
    Role& CreateRole(const std::string& name, uint8_t sex, Role* leader = nullptr, int32_t id = 0);
    int32_t NextRoleId() { return ++lastRoleId; }
    Role* FindRole(int32_t id) const;
    Role* FindRole(const std::string& name) const;
    /// The leaders who have a connection.
    std::vector<Role*> Online() const;

    /// Loaded on first use. Null when there is no such map.
    Map* FindMap(int32_t id);
    /// One more map of that id, which only those reach who are sent to it. Null when there is no such map.
    Map* CreateInstance(int32_t id);
    const std::multimap<int32_t, std::unique_ptr<Map>>& LoadedMaps() const { return maps; }
    int32_t NextCreatureId() { return ++lastCreatureId; }

private:
    Map* LoadMap(int32_t id);

    std::map<int32_t, std::unique_ptr<Role>> roles;
    /// The first of each id is the shared one.
    std::multimap<int32_t, std::unique_ptr<Map>> maps;
    int32_t lastRoleId = 100000;
    int32_t lastCreatureId = 2'000'000'000;
};

/// An account's leaders: `account.State<Families>()`.
using Families = std::vector<Role*>;

/// Gives the role the chosen roots and talents in place of its own, and the face if one was chosen.
void TakeChoices(BaseRoleSync& role, const CreateForceRoleData& choices);
/// Raises RoleCreated, and works out the attributes of what the role then has.
void Outfit(Role& role);

/// The leader and its first disciples are there: add further members.
struct FamilyFounded {
    Role& leader;
};

struct MapLoaded {
    Map& map;
};

}  // namespace sandbox
