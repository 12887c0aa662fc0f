#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "gameBase/Prelude.h"

namespace config {
struct ItemTmpl;
}

namespace tyrsk {

struct SItemInfoSync;
struct tagEquip;
struct tagEquipSpec;
struct tagItem;

/// One slot of an item container, and the requests about its item. A request changes nothing here: the server's reply
/// does, through ItemRegion. For an empty slot, all requests do nothing, and all numbers are 0 unless a comment says
/// otherwise. The functions that need the item's template do the same when it is missing.
class GameItemGrid {
public:
    GameItemGrid(uint8_t container, int32_t gridIndex) : container(container), gridIndex(gridIndex) {}

    const uint8_t container;  // an EICT_ code
    const int32_t gridIndex;  // for worn equipment, the EEP_ position

    /// Null for an empty slot. When an item moves to another slot, its record moves with it.
    const std::shared_ptr<tagItem>& item() const { return heldItem; }
    /// Null unless the item is equipment.
    const std::shared_ptr<tagEquipSpec>& equipSpec() const { return heldSpec; }
    /// Null for an empty slot, and when ItemTmpl does not have the item.
    const config::ItemTmpl* tmpl() const { return itemTmpl; }
    bool IsEmpty() const { return !heldItem; }
    /// The item's serial number, or 0. Compare it with an earlier value to find out whether the slot still holds the
    /// same item.
    int64_t Identity() const;

    /// Stores the given records, not copies. Logs an error when the template is missing.
    void Init(std::shared_ptr<tagItem> item, std::shared_ptr<tagEquipSpec> es);
    /// The next two functions store copies.
    void Init(const tagItem& item);
    void Init(const tagEquip& equipItem);
    void UpdateItem(const SItemInfoSync& sInfo);
    void UpdateEquip(const tagEquipSpec& es);
    void Clear() { Init(nullptr, nullptr); }

    /// The durability that the item has lost through use.
    int32_t Wear() const;
    int32_t maxDurability() const;
    /// Negative when Wear() is greater than maxDurability().
    int32_t curDurability() const;
    bool isDurableZero() const { return curDurability() == 0; }
    int32_t GetQuality() const;
    int32_t TryGetStrengthenLevel() const;
    bool IsExcellentEquip() const;
    bool IsHaveGem() const;

    /// Compares the template ids. The result is negative, 0 or positive.
    static int64_t Compare(const GameItemGrid& x, const GameItemGrid& y);
    static int64_t CompareEquipRating(const GameItemGrid& item1, const GameItemGrid& item2);
    /// The EEP_ position at which this piece is better than the equipment in `equipedItems`, or -1.
    int32_t GetEquipPromotionPosType(std::span<const std::shared_ptr<GameItemGrid>> equipedItems) const;

    // Requests

    /// Uses the item in the way that suits its kind: for example, puts on equipment, or walks to the place of a
    /// treasure map.
    void RequestUse(int32_t roleId = 0) const;
    /// `heroId` 0 and -1 mean the player's role.
    void RequestUseCommonItem(int32_t heroId, int32_t num, bool needTip) const;
    void RequestUsePetItem(int32_t petId, int32_t num) const;
    /// Uses the item at the map position x = `pos1`, z = `pos2`, without checking whether the pet may use it.
    void RequestUsePetItem(int32_t petId, int32_t num, float pos1, float pos2) const;
    bool CanUseItemTmlp(const config::ItemTmpl& tmpl, int32_t roleID, bool needTip) const;
    static void TipCannotUseByAtt(int32_t attType);

    /// `petId` 0 is the player's role. With `pos` 0, ItemRegion::GetEquipPos chooses the slot.
    void RequestEquip(int32_t petId, int32_t pos) const;
    void TryEquip(int32_t roleId, int32_t pos) const { RequestEquip(roleId, pos); }
    /// Puts the piece on the player's role, or pet equipment on the fighting pet.
    void EquipOnRoleOrPet() const;
    void RequestUnequip() const;
    void RequestUnequip(int32_t petId) const;

    void RequestSell() const;
    void RequestDrop() const;
    void ReqDecompose() const;
    void RequestSplit(int32_t splitNum, int32_t dstPos) const;
    void RequestPutToWare() const;
    void RequestPutToBag() const;

private:
    bool IsOnStall() const;
    void UseEquipment() const;

    std::shared_ptr<tagItem> heldItem;
    std::shared_ptr<tagEquipSpec> heldSpec;
    const config::ItemTmpl* itemTmpl = nullptr;
};

}  // namespace tyrsk
