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

/// What an avatar should look like: a part for each slot, in the full and in the simple look, and the pieces of its
/// skin. The treasure slots hold item ids, the others the ids of "units/" archives.
class GameAvatarData {
public:
    static constexpr int kSlotCount = 11;
    static constexpr int kAppearanceCount = 9;
    static constexpr int32_t kDefaultMaleBody = 10000;
    static constexpr int32_t kDefaultFemaleBody = 20000;
    /// The one plain part that stands for all others in the simple look.
    static constexpr int32_t kSimplePart = 99;

    /// Rows of a slot and an item id.
    using EquipTable = std::span<const std::vector<int32_t>>;

    void InitSex(uint8_t newSex, int32_t newProf);
    void InitAge(int32_t newAge) { age = newAge; }
    /// An empty span changes nothing; one that is too short is logged and leaves no pieces.
    void InitAppearance(std::span<const int16_t> appearance);
    void SetAppearance(int pos, int32_t id);

    /// Shows an item in a slot. Without one the slot is emptied, and slot 0 gets the default body. An item whose
    /// `simpleResourceId` is 1 to 8 covers that piece of the skin instead, for as long as it is in the slot.
    void Set(int pos, const config::ItemTmpl* itemTmpl);
    void Set(const tagEquipDisplay& ae);
    void InitEquip(EquipTable equips);

    // Each of these starts from empty slots and keeps the figure's own pieces.
    void Setup(const tagAvatarEquipBase& ae);
    /// Item ids by slot.
    void Setup(std::span<const int32_t> avatarData);
    void Setup(const RoleCreateAvatar& rca);
    void Setup(const team::NET_SIS_role_state_to_team& data);
    void SetupMonster(int32_t monsterModelId);
    void Clear();

    /// The part to show under the player's settings. A cloth hides everything but the weapon.
    int32_t GetDisplayReplacement(int pos) const;
    /// HeaderImage ids, in the order of HeadPartAssembly.
    std::array<int32_t, kAppearanceCount> AppearanceReplacements() const;
    void ClearAppearance() { appearanceReplacements = {}; }
    int32_t MainHandWeaponType() const { return mainHandWeaponType; }

    /// Whether the item is worn as a flying treasure.
    static bool IsFaBao(const config::ItemTmpl& itemTmpl);
    /// Whether it is worn as a piece of the skin.
    static bool IsSkinPiece(const config::ItemTmpl& itemTmpl);

    uint8_t sex = 0;
    int32_t prof = 0;
    int32_t age = 0;

private:
    void SetParts(int pos, int32_t full, int32_t simple);

    std::array<int32_t, kSlotCount> replacements{};
    std::array<int32_t, kAppearanceCount> appearanceReplacements{};
    std::array<int32_t, kSlotCount> simpleReplacements{};
    /// By slot: the piece of the skin that its item covers (0 for none), and the id that it shows there.
    std::array<std::pair<int, int32_t>, kSlotCount> wornPieces{};
    int32_t mainHandWeaponType = 0;
};

}  // namespace tyrsk
