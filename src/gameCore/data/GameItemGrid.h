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

/// One slot of an item container, and the requests about the item in it. A request changes nothing here: the server's
/// answer does, through DataCache. For an empty slot the requests do nothing and the values are 0, and so it is with
/// those that need the template when that is missing.
class GameItemGrid {
public:
    GameItemGrid(uint8_t container, int32_t gridIndex) : container(container), gridIndex(gridIndex) {}

    const uint8_t container;  // an EICT_ type
    const int32_t gridIndex;  // among worn equipment, the EEP_ position

    /// Null for an empty slot. The records move with the item from slot to slot.
    const std::shared_ptr<tagItem>& item() const { return item_; }
    /// Null for anything but equipment.
    const std::shared_ptr<tagEquipSpec>& equipSpec() const { return equipSpec_; }
    /// Null too when the table lacks the item.
    const config::ItemTmpl* tmpl() const { return tmpl_; }
    bool IsEmpty() const { return !item_; }
    /// The item's serial, or 0: a slot may be filled anew.
    int64_t Identity() const;

    /// Shares the records. A missing template is logged.
    void Init(std::shared_ptr<tagItem> item, std::shared_ptr<tagEquipSpec> es);
    /// These two copy them.
    void Init(const tagItem& item);
    void Init(const tagEquip& equipItem);
    void UpdateItem(const SItemInfoSync& sInfo);
    void UpdateEquip(const tagEquipSpec& es);
    void Clear() { Init(nullptr, nullptr); }

    /// The durability that use has cost.
    int32_t Wear() const;
    int32_t maxDurability() const;
    /// Negative once the wear has passed the maximum.
    int32_t curDurability() const;
    bool isDurableZero() const { return curDurability() == 0; }
    int32_t GetQuality() const;
    int32_t TryGetStrengthenLevel() const;
    bool IsExcellentEquip() const;
    bool IsHaveGem() const;

    /// Below, at or above 0, by template id.
    static int64_t Compare(const GameItemGrid& x, const GameItemGrid& y);
    static int64_t CompareEquipRating(const GameItemGrid& item1, const GameItemGrid& item2);
    /// The position among these worn slots at which the piece would be an upgrade, or -1.
    int32_t GetEquipPromotionPosType(std::span<const std::shared_ptr<GameItemGrid>> equipedItems) const;

    // Requests

    /// Whatever using means for this item: equipment is put on, a book is learned, a treasure map is followed.
    void RequestUse(int32_t roleId = 0) const;
    /// The ids 0 and -1 mean the player's role.
    void RequestUseCommonItem(int32_t heroId, int32_t num, bool needTip) const;
    void RequestUsePetItem(int32_t petId, int32_t num) const;
    /// At the map point (x, z), without the check.
    void RequestUsePetItem(int32_t petId, int32_t num, float pos1, float pos2) const;
    bool CanUseItemTmlp(const config::ItemTmpl& tmpl, int32_t roleID, bool needTip) const;
    static void TipCannotUseByAtt(int32_t attType);

    /// The wearer 0 is the player's role; the position 0 lets ItemRegion::GetEquipPos choose.
    void RequestEquip(int32_t petId, int32_t pos) const;
    void TryEquip(int32_t roleId, int32_t pos) const { RequestEquip(roleId, pos); }
    /// On the player's role, or if it is pet equipment on the fighting pet.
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

    std::shared_ptr<tagItem> item_;
    std::shared_ptr<tagEquipSpec> equipSpec_;
    const config::ItemTmpl* tmpl_ = nullptr;
};

}  // namespace tyrsk
