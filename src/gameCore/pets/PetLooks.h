#pragma once

#include <memory>
#include <string>

#include "gameBase/Prelude.h"

namespace config {
struct HeroQualification;
struct MonsterTmpl;
}  // namespace config

// What all the pet windows show of a pet. A null pet gives null, 0 or an empty text.

namespace tyrsk {

class GameAvatar;
namespace pet {
struct tagPetInfo;
}

/// For a listed pet, the very record that DataCache keeps up to date.
using PetPtr = std::shared_ptr<pet::tagPetInfo>;

namespace PetLooks {

/// The place among the aptitudes that stands for the sum of those before it.
inline constexpr int32_t kTotalAptitude = 5;
/// Growth is kept in ten-thousandths.
inline constexpr double kGrowthUnit = 0.0001;

const config::MonsterTmpl* MonsterOf(const pet::tagPetInfo* pet);
const config::HeroQualification* KindOf(const pet::tagPetInfo* pet);
/// Its own, or else that of its kind.
std::string NameOf(const pet::tagPetInfo* pet);
std::string LevelOf(const pet::tagPetInfo* pet);
int32_t IconOf(const pet::tagPetInfo* pet);
int32_t TypeOf(const pet::tagPetInfo* pet);
/// The level that its owner needs to take it into battle.
int32_t CarryLevelOf(const pet::tagPetInfo* pet);
std::string BattleLimitOf(const pet::tagPetInfo* pet);
/// Null shows nothing.
void ShowModel(GameAvatar& avatar, const config::MonsterTmpl* monster);

}  // namespace PetLooks
}  // namespace tyrsk
