#pragma once

#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "sandbox/world/Role.h"

// A pet is one of its leader's `disciples`, of a kind that has a heroType.

namespace sandbox {

/// What only a pet has: `pet.State<Breed>()`.
struct Breed {
    /// By `EHA_` index.
    std::vector<int32_t> aptitudes;
    std::array<uint8_t, 8> locks{};
    /// A packed date; 0 while the pet lives.
    int32_t reviveDate = 0;
    /// Until it is sold or taken down, it stays as the buyers see it.
    bool onStall = false;
};

/// A code of "E_Hero".
constexpr int32_t kPetOnStall = 35;

bool IsPet(const Role& role);
const config::HeroQualification& KindOf(const Role& pet);
std::vector<Role*> PetsOf(const Role& leader);
bool HasRoomForPet(const Role& leader);

/// A resting pet of that HeroQualification, of which the client has not heard yet: see SendDisciple.
Role& NewPet(Role& leader, int32_t kind, int32_t level = 1);
/// Anew, within the ranges of its kind.
void RollAptitudes(Role& pet);
pet::tagPetInfo DescribePet(Role& pet);
/// The buyer gets its like under a new id. Null, and nothing happens, when the buyer's list is full.
Role* MovePet(Role& pet, Role& buyer);

/// Answers a request for a fight state. One pet is out at a time.
void OrderPet(Role& pet, uint8_t state);
/// The last of its kind's skills that is ready, or else the first.
const config::SkillTmpl& AttackOf(Role& pet);

}  // namespace sandbox
