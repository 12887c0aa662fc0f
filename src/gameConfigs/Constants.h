/// The codes that messages and tables share, with their display names. The numbers are fixed by the servers.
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

/// Values by a code that comes from a server or a table, and so may be anything: an unknown code gives the fallback.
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

/// Texts by such a code.
class NameTable {
public:
    constexpr NameTable(std::span<const char* const> names, const char* fallback = "")
        : names(names, nullptr), fallback(fallback) {}

    constexpr size_t size() const { return names.size(); }
    /// Null when the code has no name.
    constexpr const char* Find(int64_t code) const { return names[code]; }
    /// The fallback, empty unless stated, when the code has no name.
    std::string operator[](int64_t code) const;

private:
    CodeTable<const char*> names;
    const char* fallback;
};

/// Texts by such a code, taken from the text table at each look-up so that they follow a reload. Empty for an unknown
/// code.
class TextKeyTable {
public:
    constexpr explicit TextKeyTable(std::span<const char* const> keys) : keys(keys) {}

    constexpr size_t size() const { return keys.size(); }
    std::string operator[](int64_t code) const;

private:
    NameTable keys;
};

namespace Constants {

/// Where things are put to be out of sight.
extern const engine::Vec3 kOutofGameWorldPosition;

/// The equipment types of the pet's slots.
inline constexpr uint8_t kPetEquipSlotType[kPetEquipSlotCount] = {22, 23, 24};

extern const NameTable GuildType;
extern const NameTable SEX_NAMES;       // by ES_Woman, ES_Man
extern const NameTable ProfNames;       // by profession
extern const NameTable ECCT_COIN_NAME;  // by ECCT_ code
extern const NameTable LockStateNames;  // by EBS_ code; an unknown state reads as bound
extern const NameTable SKILL_CONSUME_ITEM_TYPE_NAME;
extern const TextKeyTable GUILD_TAG_NAME;  // by EGMP_ code

/// By the attribute id of item and equipment records, which for some ids is not what the ERA_ constant's name suggests.
extern const NameTable ERA_NAMES;

/// By item quality; an unknown quality is white. The texts are those of rich-text colour tags, "#rrggbb".
extern const NameTable ItemQualityColors_Str;
extern const CodeTable<engine::Color> ItemQualityColors;
extern const engine::Color mBestEquipColor;

/// Head icon ids as [profession][sex]; 0 when either is unknown.
extern const CodeTable<CodeTable<uint8_t>> PLAYER_HEAD_ICON;

}  // namespace Constants

namespace CommonDefine {
inline constexpr int32_t ItemQualityMax = 6;
inline constexpr int32_t MaxStateLevel = 6;
}  // namespace CommonDefine

}  // namespace tyrsk
