/*
 * Converts between ActorAttrType values and their names. A single list of enumerators yields both
 * a string of names and an array of numbers, so a name and its number are matched by their
 * position. Reading a layout passes both to the engine's parser, while NameOf finds a number's
 * position and then walks to the same position among the names.
 */
#include "gameCore/character/attributes/ActorAttrNames.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Values.h"

namespace tyrsk {
namespace {

using enum ActorAttrType;

// Each enumerator becomes an int64_t, which gives the array one element type and lets its length
// follow from the number of arguments.
template <class... Types>
constexpr auto NumbersOf(Types... types) {
    return std::array{int64_t(types)...};
}

// Uses the same arguments twice, once as text and once as values, so the two constants cannot get
// out of step. The text keeps the commas, which NameOf relies on to separate the names.
#define NAMED(...)                                    \
    constexpr std::string_view kNames = #__VA_ARGS__; \
    constexpr auto kNumbers = NumbersOf(__VA_ARGS__)

// ActorAttrCodes returns the numbers in this order, and its declaration promises them ascending,
// so a new enumerator belongs where its number puts it. One that is left out is written by NameOf
// as a number.
NAMED(None, Physique, Strength, InnerForce, Agility, Pneuma, Technique, AttPoint, TalentPoint, MaxHP, HP, MaxMP, MP,
      ExAttack, ExDefense, InAttack, InDefense, HitRate, Avoid, QiYun, Crit_Rate, Crit_Amount, UnCrit_Rate,
      UnCrit_Amount, HPRegainRate, MPRegainRate, Rage, RageRegainRate, ReduceCd, Comprehension, Speed_XZ, Speed_Y,
      Speed_Swim, Speed_Mount, ExAttackMin, ExAttackMax, InAttackMin, InAttackMax, ArmorEx, ArmorIn, Derate_Ordinary,
      Derate_Earth, Derate_Metal, Derate_Wood, Derate_Fire, ReduceDefense, Derate_Injury, Derate_Stunt, Derate_ExAttack,
      Derate_InAttack, Derate_ALL, Bounce, Derate_Bounce, Resist_Bleeding, ReduceMagicDefense, UnReduceMagicDefense,
      Derate_Warrior, Derate_Mage, Spirit, SpiritMax, SpiritAdd, Drug, DrugMax, DrugReduce, Vigour, VigourMax,
      VigourAdd, Inc_Taoist, Exp_Add_Rate, Money_Add_Rate, Loot_Add_Rate, Regain_Addtion, Enmity_Degree, Shape,
      Knowledge, MagicCritRate, UnMagicCritRate, TiLi, Glamour, Strike, UnReduceDefense, Extra_Crit, MaxPetNum,
      Derate_Assassin, EquipExp, DerateBreakShield, KillLootAddRate, DeadLootReduceRate, Extra_Avoid, LevelSuppress,
      SkillHitRate, SkillAvoid, DrugAvoid, Parry, ParryRate, UnParry, BagGrid, WareGrid, MaxBagWeight, MaxRoleWeight,
      ExtraDamageRate, ExtraDamage, UnExtraRate, UnCutMp, UnProtect, SkillNum, Gold, Wood, Water, Fire, Soil,
      ResistGold, ResistWood, ResistWater, ResistFire, ResistSoil, MagicBlood, Life, LevelUpProb, Search, Plant,
      Medicine, Forging, Mining, Symbol, Zhenfa, Cultivate, BirthProb, MpPurity, Intensity, PhysiqueFlair,
      StrengthFlair, InnerForceFlair, AgilityFlair, PneumaFlair, Eat, EatMax, EatReduce, Ice, Wind, Thunder, ResistIce,
      ResistWind, ResistThunder, End, Name, Realm, Root, Birth, Job, Talent, Age, AgeWithMaxAge, Exp, ExpWithChange,
      ExpChange, Character, BreakRate, Aptitude, Sex, Level, PKValue, HeroQuality, HeroType, BindState);

}  // namespace

void ParseValue(std::string_view text, ActorAttrType& type) {
    type = ActorAttrType(engine::ParseEnum(text, kNames, kNumbers));
}

// The span refers to a constant of this namespace, so it stays valid for as long as the program
// runs.
std::span<const int64_t> ActorAttrCodes() {
    return kNumbers;
}

std::string NameOf(ActorAttrType type) {
    const auto found = std::ranges::find(kNumbers, int64_t(type));
    if (found == kNumbers.end()) return std::to_string(int32_t(type));
    auto names = kNames | std::views::split(',');
    // The piece for position 1 is " Physique", with the space that follows the comma in the list,
    // so it has to be trimmed.
    const auto name = *std::ranges::next(names.begin(), found - kNumbers.begin());
    return std::string(zevrin::Trim({name.begin(), name.end()}));
}

}  // namespace tyrsk
