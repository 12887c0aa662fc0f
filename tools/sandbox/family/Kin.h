#pragma once

#include "sandbox/world/Role.h"

namespace tyrsk {
struct CreateForceRoleData;
}

// Kinship stands in each role's record: dwSpouseID, father, mother and childs.

namespace sandbox {

inline constexpr int32_t kDaysInAYear = 360;

/// The leader, then its disciples and pets.
std::vector<Role*> FamilyOf(Role& leader);

/// The leader and its disciples. Pets have places of their own.
int32_t PeopleIn(const Role& leader);

/// Null for a role without one.
Role* SpouseOf(const Role& role);
/// Changes the records and tells nobody.
void Marry(Role& one, Role& other);

/// The part that is left, from 1 at birth to 0 for who may marry and work.
float ChildhoodLeft(const Role& member);

/// The name, or one like it if a member of the family bears it already.
std::string FreeName(Role& leader, std::string name);
/// A resting adult of that HeroQualification, of whom the client has not heard yet. The name becomes a free one.
Role& NewDisciple(Role& leader, const std::string& name, uint8_t sex, int32_t kind = 1);
/// `createType` is an `EHCT_` constant.
void SendDisciple(Role& disciple, uint8_t createType);
/// Takes the disciple out of its family, and tells the client. What it wears goes into the bag, as far as there is
/// room.
void Dismiss(Role& disciple);
/// Whether the bag would hold all that these members of one family wear.
bool HasRoomForGearOf(std::initializer_list<Role*> members);
/// Tells the client, and puts the disciple beside its leader or takes it off the map.
void SetFightState(Role& disciple, uint8_t state);

/// The disciple is still in its family.
struct Dismissing {
    Role& disciple;
};

/// The disciples that a family has from its first day.
void AddFirstDisciples(Role& leader, const CreateForceRoleData& choices);

/// The family's, which may have two characters, or else the first character of the name.
std::string SurnameOf(const Role& role);
/// The character that the names of one generation of the role's family share. The leader is of the first. Empty for a
/// family without such names.
std::string GenerationName(const Role& role, int32_t generation);

}  // namespace sandbox
