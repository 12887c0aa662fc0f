/// The codes in messages and tables, with their names for display. The servers define the numbers.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>

#include "engine/scene/Math.h"
#include "gameConfigs/constants/AttributeCodes.h"
#include "gameConfigs/constants/ItemCodes.h"
#include "gameConfigs/constants/RoleCodes.h"
#include "gameConfigs/constants/SocialCodes.h"
#include "gameConfigs/constants/WorldCodes.h"

namespace tyrsk {

/// Maps codes to values. A code from a server or a table may have any value, so an unknown code returns `fallback`.
template <class T>
class CodeTable {
public:
    constexpr CodeTable(std::span<const T> entries, T fallback) : entries(entries), fallback(fallback) {}

    constexpr size_t size() const { return entries.size(); }
    constexpr bool Contains(int64_t code) const { return code >= 0 && static_cast<size_t>(code) < size(); }
    constexpr T operator[](int64_t code) const { return Contains(code) ? entries[code] : fallback; }

private:
    std::span<const T> entries;
    T fallback;
};

/// Maps codes to names.
class NameTable {
public:
    constexpr NameTable(std::span<const char* const> names, const char* fallback = "")
        : names(names, nullptr), fallback(fallback) {}

    constexpr size_t size() const { return names.size(); }
    /// Returns null when the code has no name.
    constexpr const char* Find(int64_t code) const { return names[code]; }
    /// Returns `fallback` when the code has no name.
    std::string operator[](int64_t code) const;

private:
    CodeTable<const char*> names;
    const char* fallback;
};

/// Maps codes to names from the text table. Looks a name up each time, so that it changes when the texts are loaded
/// again. Returns an empty text for an unknown code.
class TextKeyTable {
public:
    constexpr explicit TextKeyTable(std::span<const char* const> keys) : keys(keys) {}

    constexpr size_t size() const { return keys.size(); }
    std::string operator[](int64_t code) const;

private:
    NameTable keys;
};

namespace Constants {

/// A position far outside every map, for objects that must not be visible.
extern const engine::Vec3 kOutofGameWorldPosition;

/// The ItemTmpl::equip_position of each equipment slot of a pet.
inline constexpr uint8_t kPetEquipSlotType[kPetEquipSlotCount] = {22, 23, 24};

extern const NameTable GuildType;
extern const NameTable SEX_NAMES;       // by ES_Woman, ES_Man
extern const NameTable ProfNames;       // by profession
extern const NameTable ECCT_COIN_NAME;  // by ECCT_ code
extern const NameTable LockStateNames;  // by EBS_ code; unknown codes count as bound
extern const NameTable SKILL_CONSUME_ITEM_TYPE_NAME;
extern const TextKeyTable GUILD_TAG_NAME;  // by EGMP_ code

/// By attribute id, as in item and equipment records. The table has no entry for the id 104, so the name of a higher id
/// is at the index id - 1. Some ERA_ constants have misleading names: trust the names in this table.
extern const NameTable ERA_NAMES;

/// By item quality. White for an unknown quality. The texts have the form "#rrggbb", as in rich text.
extern const NameTable ItemQualityColors_Str;
extern const CodeTable<engine::Color> ItemQualityColors;
extern const engine::Color mBestEquipColor;

/// Ids of head icons, by profession and sex. 0 when either is unknown.
extern const CodeTable<CodeTable<uint8_t>> PLAYER_HEAD_ICON;

}  // namespace Constants

namespace CommonDefine {
inline constexpr int32_t ItemQualityMax = 6;
inline constexpr int32_t MaxStateLevel = 6;
}  // namespace CommonDefine

}  // namespace tyrsk
