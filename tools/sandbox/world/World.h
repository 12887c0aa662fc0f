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

/// All roles and maps. None of them is destroyed before the sandbox, so pointers to them stay valid.
class World : public Singleton<World> {
public:
    static constexpr int32_t kStartMap = 1001;

    /// Creates a leader for this account, with its first disciples. If the request contains no face, the face is
    /// random.
    Role& FoundFamily(Account& account, const NET_SIC_create_role& request);
    /// Creates a role with a random face and full health. If `id` is 0, the role gets a new id.
    Role& CreateRole(const std::string& name, uint8_t sex, Role* leader = nullptr, int32_t id = 0);
    int32_t NextRoleId() { return ++lastRoleId; }
    Role* FindRole(int32_t id) const;
    Role* FindRole(const std::string& name) const;
    /// Returns the leaders who have a connection.
    std::vector<Role*> Online() const;

    /// Loads the map on first use. Returns null if there is no such map.
    Map* FindMap(int32_t id);
    /// Creates another copy of a map. Players reach it only when a rule sends them there. Returns null if there is no
    /// such map.
    Map* CreateInstance(int32_t id);
    const std::multimap<int32_t, std::unique_ptr<Map>>& LoadedMaps() const { return maps; }
    int32_t NextCreatureId() { return ++lastCreatureId; }

private:
    Map* LoadMap(int32_t id);

    std::map<int32_t, std::unique_ptr<Role>> roles;
    /// For each id, the first map is the shared one, and the others are instances.
    std::multimap<int32_t, std::unique_ptr<Map>> maps;
    int32_t lastRoleId = 100000;
    int32_t lastCreatureId = 2'000'000'000;
};

/// An account's leaders: `account.State<Families>()`.
using Families = std::vector<Role*>;

/// Replaces the role's roots and talents with the chosen ones, and its face if the player has chosen one.
void TakeChoices(BaseRoleSync& role, const CreateForceRoleData& choices);
/// Raises RoleCreated, then computes the attributes and restores health and mana.
void Outfit(Role& role);

/// Raised when a new family has its leader and its first disciples. Handlers add pets, items and so on.
struct FamilyFounded {
    Role& leader;
};

struct MapLoaded {
    Map& map;
};

}  // namespace sandbox
