#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

class GameItemGrid;
struct NET_S2C_update_item_info;
struct NET_SIS_equip_change;
struct NET_SIS_get_role_init_state_item;
struct NET_SIS_item_add;
struct NET_SIS_item_position_change;
struct NET_SIS_item_position_change_extend;
struct NET_SIS_item_remove;
struct tagEquip;
struct tagItem;

namespace equip {
struct NET_S2C_MagicWeaponAttack;
struct NET_SIS_gem_exchange;
}  // namespace equip

/// The slots of one container, by index. No slot is null.
using ItemContainer = std::vector<std::shared_ptr<GameItemGrid>>;

/// The player has gained the item in `slot`, or `count` pieces of it. Equipment has no count.
struct ItemGained {
    const std::shared_ptr<GameItemGrid>& slot;
    std::optional<int32_t> count;
};

/// The number of slots in the bag, or of its empty slots, may have changed.
struct BagSpaceChanged {};

/// The client has sent the request of ItemRegion::RecycleItems.
struct RecyclingRequested {};

/// The player's item containers, by EICT_ code, and the equipment of the family's other roles.
///
/// Updates fill and empty the existing slots, so a view may keep a slot. New slots replace the old ones only before
/// OnItemsDataInited and OnItemContainerUpdated. An update for a container or a slot that does not exist changes
/// nothing.
class ItemRegion {
public:
    class ItemListener {
    public:
        virtual void OnItemsDataInited() {}
        virtual void OnItemContainerUpdated(int32_t /*icType*/) {}
        virtual void OnItemChanged(int32_t /*icType*/, int32_t /*itemPos*/) {}
        virtual void OnBagWeightChanged() {}

    protected:
        ~ItemListener() = default;
    };

    struct SpaceInfo {
        int32_t empty = 0;
        int32_t total = 0;
    };

    void AddItemListener(ItemListener* listener) { itemListeners.Add(listener); }
    void RemoveItemListener(ItemListener* listener) { itemListeners.Remove(listener); }

    // Queries. They return null or 0 when there is no such container, slot or item.

    /// Do not keep the pointer: call this again instead.
    const ItemContainer* GetItemsContainer(int32_t containerType, int32_t dwId = 0) const;
    std::shared_ptr<GameItemGrid> GetItemGrid(int32_t conType, int32_t index, int32_t dwId = 0) const;
    SpaceInfo GetItemsContainerSpaceInfo(int32_t containerType, int32_t dwId = 0) const;
    int32_t GetCurrentItemsContainerSpace(int32_t containerType, int32_t dwId = 0) const;
    int32_t GetMaxItemsContainerSpace(int32_t containerType, int32_t dwId = 0) const;
    int32_t GetTotalItemNumByTmplId(int32_t conType, int32_t tmplId, int32_t dwId = 0) const;
    std::shared_ptr<GameItemGrid> FindItem(int32_t conType, int64_t n64_serial, int32_t dwId = 0) const;
    /// -1 when not found.
    int32_t FindItemIndex(int32_t conType, int64_t n64_serial, int32_t dwId = 0) const;
    std::shared_ptr<GameItemGrid> FindBagItem(int64_t n64_serial, int32_t dwId = 0) const;
    /// The first empty slot.
    std::shared_ptr<GameItemGrid> FindEmptyItemGrid(int32_t conType, int32_t dwId = 0) const;
    /// The next two functions return the last matching slot.
    std::shared_ptr<GameItemGrid> FindItemByTmplId(int32_t conType, int32_t tmplId, int32_t dwId = 0) const;
    std::shared_ptr<GameItemGrid> FindSkillConsumeItemInBag(int32_t skillConsumeType, int32_t dwId = 0) const;
    /// Logs an error when no container has the item.
    std::shared_ptr<GameItemGrid> FindItemInAllContainers(int64_t n64_serial, int32_t dwId = 0) const;
    /// The indices of the filled slots, sorted by template id, for the reorder request.
    std::vector<int16_t> GetSortedItemsContainer(int32_t containerType, int32_t dwId = 0) const;

    // Setting up

    void TryRequestPlayerRoleItemsData(int32_t dwId = 0);
    void InitPlayerRoleItemsData(const NET_SIS_get_role_init_state_item& data);
    /// Replaces the player's containers by empty ones. The message gives the sizes of the bag and the warehouse. The
    /// others get their default sizes.
    void InitAllItemContainers(const NET_SIS_get_role_init_state_item& data);
    /// Creates equipment slots for a role that has no containers yet.
    void InitAllItemContainers(int32_t roleId);
    /// Does not notify the listeners.
    void UpdateRoleEquip(const std::vector<tagEquip>& equips, int32_t dwId);
    /// Slots that the two lists do not mention keep their items.
    void UpdateGuildWareItems(const std::vector<tagItem>& items, const std::vector<tagEquip>& equips);
    void ClearItemsData() { allRoleItemContainers.clear(); }

    // Updates from the server

    void ChangeItemContainerCapacity(int32_t conType, int32_t containerSize, int32_t dwId = 0);
    void ChangeItemNum(const NET_SIS_item_add& data, int32_t dwId = 0);
    void AddNewItem(const tagItem& item, int32_t dwId = 0);
    void AddNewEquip(const tagEquip& equip, int32_t dwId = 0);
    void ChangeItem(const NET_S2C_update_item_info& data, int32_t dwId = 0);
    void RemoveItem(const NET_SIS_item_remove& remove, int32_t dwId = 0);
    /// Moves and reorders are applied completely or not at all. The caller must check the message's error code first.
    void ChangeItemPosition(const NET_SIS_item_position_change& data);
    void ChangeItemPosition(const NET_SIS_item_position_change_extend& data);
    void ReorderItemsContainer(int32_t containerType, std::span<const int16_t> reorderIndex, int32_t dwId = 0);
    /// Called by RoleRegion, which stores the weights.
    void OnBagWeightChanged();

    // Equipment

    void ChangeEquip(const NET_SIS_equip_change& data);
    void ChangedFaBaoAttackSet(const equip::NET_S2C_MagicWeaponAttack& data);
    void OnEquipGemExchange(const equip::NET_SIS_gem_exchange& data);
    void ChangeEquipAutoDevelop(int32_t roleId, int64_t n64EquipId, bool result);
    void ChangeEquipExp(int32_t roleId, int64_t n64EquipId, int32_t exp);
    void ChangeEquipExpAndProb(int32_t roleId, int64_t n64EquipId, int32_t exp, int16_t prob);

    /// The EEP_ position at which the piece is better than the role's equipment, or -1. For pet equipment, compares
    /// with the fighting pet's.
    int32_t GetEquipPromotionPosType(const GameItemGrid& grid, int32_t dwId = 0) const;
    /// The worn piece to compare `grid` with, or null. Of two rings or bracers, returns the worse one.
    std::shared_ptr<GameItemGrid> GetCompareEquip(const GameItemGrid& grid, int32_t dwId = 0) const;
    /// Three new slots with the equipment of the fighting pet. No slots when there is no such pet, or when the
    /// `sEquip` of its record is empty.
    ItemContainer GetCurPetEquips() const;
    /// The position at which to wear the piece. For a wrist or a finger, chooses an empty one if there is one, else
    /// alternates between the two.
    int32_t GetEquipPos(int32_t equiItemPosType, int32_t dwId = 0);

    static bool IsEquipNoUseTimes(const GameItemGrid& grid);
    int64_t CalculateEquipRepairNeedMoney(int32_t repairType, int32_t equipPos, int32_t dwId = 0) const;
    /// A negative `repairPos` means all worn equipment.
    int64_t CalculateRepairNeedMoney(int32_t repairType, int32_t repairPos, int32_t dwId = 0) const;
    void UpdateAllEquipRepairRedPoint() const;
    void UpdateEquipRepairRedPoint(const GameItemGrid& grid) const;

    // Reminders and recycling

    bool IsNeedRemindUseItem(const GameItemGrid& grid) const;
    /// Requests to break down the bag's items with these `recovery` types. Null means the types that the player has
    /// chosen in the settings. Skips excellent equipment unless the settings include it. Returns the number of items.
    int32_t RecycleItems(const std::vector<int32_t>* enabledRecycleTypes = nullptr, int32_t dwId = 0);

private:
    using ContainerSet = std::vector<std::optional<ItemContainer>>;
    struct ItemMove;

    /// Like GetItemGrid, but logs a warning when the slot does not exist. For slots from server messages.
    std::shared_ptr<GameItemGrid> RequireGrid(int32_t conType, int32_t index, int32_t dwId) const;
    std::shared_ptr<GameItemGrid> InitialGrid(const tagItem& item) const;
    std::shared_ptr<GameItemGrid> FindWornEquip(int32_t roleId, int64_t serial) const;
    /// Changes nothing and returns false when the moves would lose or duplicate an item.
    bool ApplyMoves(ItemMove& first, ItemMove& second);
    void OnItemChanged(const GameItemGrid& grid);

    ListenerList<ItemListener> itemListeners;
    std::unordered_map<int32_t, ContainerSet> allRoleItemContainers;
    int32_t preGetEquipFingerPos = -1;
    int32_t preGetEquipWristPos = -1;
};

}  // namespace tyrsk
