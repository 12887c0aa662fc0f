#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

namespace config {
struct ItemTmpl;
}

namespace tyrsk {

struct RoleCreateAvatar;
struct tagAvatarEquipBase;
struct tagEquipDisplay;

namespace team {
struct NET_SIS_role_state_to_team;
}

/// What an avatar looks like: a part for each slot, in the full and in the simple look, and the pieces of its skin. The
/// slots of flying treasures hold item ids, the others hold ids of "units/" archives.
class GameAvatarData {
public:
    static constexpr int kSlotCount = 11;
    static constexpr int kAppearanceCount = 9;
    static constexpr int32_t kDefaultMaleBody = 10000;
    static constexpr int32_t kDefaultFemaleBody = 20000;
    /// In the simple look, an item whose `simpleResourceId` is 99 shows the part with the id 99.
    static constexpr int32_t kSimplePart = 99;

    /// Each row contains a slot and an item id.
    using EquipTable = std::span<const std::vector<int32_t>>;

    void InitSex(uint8_t newSex, int32_t newProf);
    void InitAge(int32_t newAge) { age = newAge; }
    /// Ignores an empty span. A span that is too short removes all pieces and logs an error.
    void InitAppearance(std::span<const int16_t> appearance);
    void SetAppearance(int pos, int32_t id);

    /// Applies an item to a slot. Null empties the slot, or puts the default body into slot 0. An item for which
    /// IsSkinPiece returns true replaces a piece of the skin, as long as it is in the slot.
    void Set(int pos, const config::ItemTmpl* itemTmpl);
    void Set(const tagEquipDisplay& ae);
    void InitEquip(EquipTable equips);

    // Each of these first empties the slots but keeps the appearance pieces.
    void Setup(const tagAvatarEquipBase& ae);
    /// Item ids by slot.
    void Setup(std::span<const int32_t> avatarData);
    void Setup(const RoleCreateAvatar& rca);
    void Setup(const team::NET_SIS_role_state_to_team& data);
    void SetupMonster(int32_t monsterModelId);
    void Clear();

    /// Returns the part to show with the player's settings. A part in the cloth slot hides all others except the
    /// weapon.
    int32_t GetDisplayReplacement(int pos) const;
    /// HeaderImage ids, in the order of HeadPartAssembly.
    std::array<int32_t, kAppearanceCount> AppearanceReplacements() const;
    void ClearAppearance() { appearanceReplacements = {}; }
    int32_t MainHandWeaponType() const { return mainHandWeaponType; }

    /// Whether the item is worn as a flying treasure.
    static bool IsFaBao(const config::ItemTmpl& itemTmpl);
    /// Whether the item replaces a piece of the avatar's skin while it is worn.
    static bool IsSkinPiece(const config::ItemTmpl& itemTmpl);

    uint8_t sex = 0;
    int32_t prof = 0;
    int32_t age = 0;

private:
    void SetParts(int pos, int32_t full, int32_t simple);

    std::array<int32_t, kSlotCount> replacements{};
    std::array<int32_t, kAppearanceCount> appearanceReplacements{};
    std::array<int32_t, kSlotCount> simpleReplacements{};
    /// By slot: the piece of the skin that the slot's item replaces (0 for none), and the id that is shown instead.
    std::array<std::pair<int, int32_t>, kSlotCount> wornPieces{};
    int32_t mainHandWeaponType = 0;
};

}  // namespace tyrsk
