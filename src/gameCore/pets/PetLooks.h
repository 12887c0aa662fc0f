#pragma once

#include <memory>
#include <string>

#include "gameBase/Prelude.h"

namespace config {
struct HeroQualification;
struct MonsterTmpl;
}  // namespace config

// Functions that all pet windows share. For a null pet they return null, 0 or an empty text.

namespace tyrsk {

class GameAvatar;
namespace pet {
struct tagPetInfo;
}

/// For a pet in the player's list, this is the record that DataCache keeps up to date.
using PetPtr = std::shared_ptr<pet::tagPetInfo>;

namespace PetLooks {

/// The index that stands for the sum of the aptitudes 0 to 4.
inline constexpr int32_t kTotalAptitude = 5;
/// Growth is stored in ten-thousandths.
inline constexpr double kGrowthUnit = 0.0001;

const config::MonsterTmpl* MonsterOf(const pet::tagPetInfo* pet);
const config::HeroQualification* KindOf(const pet::tagPetInfo* pet);
/// Returns the pet's own name, or else the name of its kind.
std::string NameOf(const pet::tagPetInfo* pet);
std::string LevelOf(const pet::tagPetInfo* pet);
int32_t IconOf(const pet::tagPetInfo* pet);
int32_t TypeOf(const pet::tagPetInfo* pet);
/// Returns the level that the owner needs to take the pet into battle.
int32_t CarryLevelOf(const pet::tagPetInfo* pet);
std::string BattleLimitOf(const pet::tagPetInfo* pet);
/// Null removes the model.
void ShowModel(GameAvatar& avatar, const config::MonsterTmpl* monster);

}  // namespace PetLooks
}  // namespace tyrsk
