/*
 * Keeps item slots by role and container type. The queries go through GetItemsContainer, which
 * finds the role's set and yields null if anything on the way is absent. Setting up creates the
 * empty slots first and then fills them in place, so an item whose slot does not exist is logged
 * and left out. Listeners hear of a bulk load after its end, while a single change goes through
 * OnItemChanged, which also informs the pets and reports the bag's space.
 */
#include "gameCore/data/regions/ItemRegion.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"

namespace tyrsk {

namespace {

// Searches from the last slot to the first. `match` sees filled slots only, so the matchers can
// use item() without a check. Null `slots` means that there is no such container.
template <class Match>
std::shared_ptr<GameItemGrid> FindLast(const ItemContainer* slots, Match match) {
    if (!slots) return nullptr;
    for (const auto& grid : *slots | std::views::reverse) {
        if (!grid->IsEmpty() && match(*grid)) return grid;
    }
    return nullptr;
}

/// Keeps the existing slots that fit into the new size.
void Resize(std::optional<ItemContainer>& slots, int32_t conType, int32_t size) {
    if (!slots) slots.emplace();
    // Shrinking from 40 to 30 releases slots 30 to 39. Growing from 30 to 40 appends null
    // pointers, which the loop replaces by empty slots. A negative size gives an empty container,
    // and the loop does not run.
    slots->resize(std::max(size, 0));
    for (int32_t i = 0; i < size; ++i) {
        // The slot gets its container type and index here. FindItemIndex and OnItemChanged rely on
        // them.
        if (!(*slots)[i]) (*slots)[i] = std::make_shared<GameItemGrid>(static_cast<uint8_t>(conType), i);
    }
}

void ReportBagSpace(int32_t changedContainer) {
    if (changedContainer == Constants::EICT_Bag) Raise(BagSpaceChanged{});
}

}  // namespace

// Queries

const ItemContainer* ItemRegion::GetItemsContainer(int32_t containerType, int32_t dwId) const {
    const auto role = allRoleItemContainers.find(Cache<RoleRegion>().ResolveRoleId(dwId));
    // Until the player's base record exists, every query finds nothing, even if containers are
    // already stored.
    if (!Cache<RoleRegion>().PlayerBaseRoleData() || role == allRoleItemContainers.end()) return nullptr;
    const ContainerSet& set = role->second;
    // A type can be in range and still have no slots, because InitAllItemContainers(int32_t)
    // creates only a role's equipment.
    if (containerType < 0 || containerType >= std::ssize(set) || !set[containerType]) return nullptr;
    // Points into the map entry, so replacing or clearing the containers makes it invalid.
    return &*set[containerType];
}

std::shared_ptr<GameItemGrid> ItemRegion::GetItemGrid(int32_t conType, int32_t index, int32_t dwId) const {
    const ItemContainer* slots = GetItemsContainer(conType, dwId);
    return slots && index >= 0 && index < std::ssize(*slots) ? (*slots)[index] : nullptr;
}

std::shared_ptr<GameItemGrid> ItemRegion::RequireGrid(int32_t conType, int32_t index, int32_t dwId) const {
    auto grid = GetItemGrid(conType, index, dwId);
    if (!grid) Logger::Warn("Role {0} has no slot {1} in container {2}", dwId, index, conType);
    return grid;
}

ItemRegion::SpaceInfo ItemRegion::GetItemsContainerSpaceInfo(int32_t containerType, int32_t dwId) const {
    const ItemContainer* slots = GetItemsContainer(containerType, dwId);
    // A missing container and a full one both have 0 empty slots. `total` tells them apart.
    if (!slots) return {};
    return {static_cast<int32_t>(std::ranges::count_if(*slots, &GameItemGrid::IsEmpty)),
            static_cast<int32_t>(slots->size())};
}

int32_t ItemRegion::GetCurrentItemsContainerSpace(int32_t containerType, int32_t dwId) const {
    return GetItemsContainerSpaceInfo(containerType, dwId).empty;
}

int32_t ItemRegion::GetMaxItemsContainerSpace(int32_t containerType, int32_t dwId) const {
    return GetItemsContainerSpaceInfo(containerType, dwId).total;
}

int32_t ItemRegion::GetTotalItemNumByTmplId(int32_t conType, int32_t tmplId, int32_t dwId) const {
    const ItemContainer* slots = GetItemsContainer(conType, dwId);
    if (!slots) return 0;
    int32_t total = 0;
    for (const auto& grid : *slots) {
        // Adds up the pieces, not the slots: stacks of 20 and 5 give 25.
        if (!grid->IsEmpty() && grid->item()->dw_data_id == tmplId) total += grid->item()->n16Num;
    }
    return total;
}

std::shared_ptr<GameItemGrid> ItemRegion::FindItem(int32_t conType, int64_t n64_serial, int32_t dwId) const {
    return FindLast(GetItemsContainer(conType, dwId),
                    [&](const GameItemGrid& grid) { return grid.item()->n64_serial == n64_serial; });
}

int32_t ItemRegion::FindItemIndex(int32_t conType, int64_t n64_serial, int32_t dwId) const {
    const auto grid = FindItem(conType, n64_serial, dwId);
    return grid ? grid->gridIndex : -1;
}

std::shared_ptr<GameItemGrid> ItemRegion::FindBagItem(int64_t n64_serial, int32_t dwId) const {
    return FindItem(Constants::EICT_Bag, n64_serial, dwId);
}

std::shared_ptr<GameItemGrid> ItemRegion::FindEmptyItemGrid(int32_t conType, int32_t dwId) const {
    const ItemContainer* slots = GetItemsContainer(conType, dwId);
    if (!slots) return nullptr;
    const auto empty = std::ranges::find_if(*slots, &GameItemGrid::IsEmpty);
    return empty != slots->end() ? *empty : nullptr;
}

std::shared_ptr<GameItemGrid> ItemRegion::FindItemByTmplId(int32_t conType, int32_t tmplId, int32_t dwId) const {
    return FindLast(GetItemsContainer(conType, dwId),
                    [&](const GameItemGrid& grid) { return grid.item()->dw_data_id == tmplId; });
}

std::shared_ptr<GameItemGrid> ItemRegion::FindSkillConsumeItemInBag(int32_t skillConsumeType, int32_t dwId) const {
    return FindLast(GetItemsContainer(Constants::EICT_Bag, dwId), [&](const GameItemGrid& grid) {
        return grid.tmpl() && grid.tmpl()->skillConsumeType == skillConsumeType;
    });
}

std::shared_ptr<GameItemGrid> ItemRegion::FindItemInAllContainers(int64_t n64_serial, int32_t dwId) const {
    const auto typeCount = static_cast<int32_t>(GAMECFG::Instance().defaultItemContainerSize.size());
    // Goes from the highest type to the lowest and passes over types for which the role has no
    // container. If two containers held the same serial, the higher type would win.
    for (int32_t type = typeCount - 1; type >= 0; --type) {
        if (auto grid = FindItem(type, n64_serial, dwId)) return grid;
    }
    // The container field is -1 because the search was not limited to one container.
    Logger::Error("未找到物品，容器{0},物品唯一id:{1}，检查dwid！", -1, n64_serial);
    return nullptr;
}

// Sorts slot indices, so the container itself keeps its order. If slots 0, 2 and 5 are filled, 5
// compares lowest and the other two are equal, the result is 5, 0, 2.
std::vector<int16_t> ItemRegion::GetSortedItemsContainer(int32_t containerType, int32_t dwId) const {
    std::vector<int16_t> order;
    const ItemContainer* slots = GetItemsContainer(containerType, dwId);
    if (!slots) return order;
    for (const auto& grid : *slots) {
        // The comparison below uses these values as positions in `slots`, so gridIndex must equal
        // the slot's place in the vector.
        if (!grid->IsEmpty()) order.push_back(static_cast<int16_t>(grid->gridIndex));
    }
    // A stable sort does not move items in a container that is already sorted.
    std::ranges::stable_sort(
        order, [&](int16_t a, int16_t b) { return GameItemGrid::Compare(*(*slots)[a], *(*slots)[b]) < 0; });
    return order;
}

// Setting up

void ItemRegion::TryRequestPlayerRoleItemsData(int32_t /*dwId*/) {
    RequestInitState(Constants::ERIT_Item);
}

void ItemRegion::InitPlayerRoleItemsData(const NET_SIS_get_role_init_state_item& data) {
    Cache<RoleRegion>().SetCurrentWeights(data.n16EquipWeight, data.n16BagWeight);
    // Must come before the two loops, which only fill slots that exist.
    InitAllItemContainers(data);
    for (const tagItem& item : data.byData) {
        if (const auto grid = InitialGrid(item)) grid->Init(item);
    }
    for (const tagEquip& equip : data.byEquip) {
        if (const auto grid = InitialGrid(equip.sItem)) grid->Init(equip);
    }
    itemListeners.Notify(&ItemListener::OnItemsDataInited);
    itemListeners.Notify(&ItemListener::OnItemContainerUpdated,
                         Constants::EICT_Bag);  // for windows that handle only this event
    ReportBagSpace(Constants::EICT_Bag);
    // Needs the filled equipment slots, so it comes after the loops.
    UpdateAllEquipRepairRedPoint();
}

// Looks in the player's own containers. Testing the container first lets the log tell a missing
// container from an index out of range, and size() is read only if the container exists.
std::shared_ptr<GameItemGrid> ItemRegion::InitialGrid(const tagItem& item) const {
    const ItemContainer* slots = GetItemsContainer(item.eConType);
    auto grid = GetItemGrid(item.eConType, item.n16Index);
    if (!slots)
        Logger::Error("容器类型[{0}]错误,初始化失败!", item.eConType);
    else if (!grid)
        Logger::Error("道具位置[{0}]超出容器[{1}]范围[{2}]!", item.n16Index, item.eConType, slots->size());
    return grid;
}

void ItemRegion::InitAllItemContainers(const NET_SIS_get_role_init_state_item& data) {
    const std::vector<int32_t>& sizes = GAMECFG::Instance().defaultItemContainerSize;
    // The new set is built aside and moved in when complete. A view that still holds an old slot
    // gets no more updates through it.
    ContainerSet set(sizes.size());
    for (int32_t type = 0; type < std::ssize(sizes); ++type) {
        int32_t size = sizes[type];
        // The size in the message replaces the default: with 40 configured and 60 in n16SzBag, the
        // bag gets 60 slots.
        if (type == Constants::EICT_Bag) size = data.n16SzBag;
        if (type == Constants::EICT_RoleWare) size = data.n16SzRoleWare;
        Resize(set[type], type, size);
    }
    allRoleItemContainers[Cache<RoleRegion>().playerRoleId()] = std::move(set);
}

void ItemRegion::InitAllItemContainers(int32_t roleId) {
    constexpr int32_t kType = Constants::EICT_Equip;
    const std::vector<int32_t>& sizes = GAMECFG::Instance().defaultItemContainerSize;
    // Creates a set without any slots if the role is new. An existing set, such as the player's
    // complete one, stays as it is.
    const auto [role, isNew] = allRoleItemContainers.try_emplace(roleId, sizes.size());
    if (isNew && kType < sizes.size()) Resize(role->second[kType], kType, sizes[kType]);
}

void ItemRegion::UpdateRoleEquip(const std::vector<tagEquip>& equips, int32_t dwId) {
    // Without this check, a role without equipment slots would cause a warning for each piece.
    if (!GetItemsContainer(Constants::EICT_Equip, dwId)) return;
    for (const tagEquip& equip : equips) {
        if (const auto grid = RequireGrid(Constants::EICT_Equip, equip.sItem.n16Index, dwId)) grid->Init(equip);
    }
}

void ItemRegion::UpdateGuildWareItems(const std::vector<tagItem>& items, const std::vector<tagEquip>& equips) {
    constexpr int32_t kType = Constants::EICT_GuildWare;
    if (!GetItemsContainer(kType)) {
        Logger::Error("势力仓库容器初始化失败,无法更新物品!");
        return;
    }
    for (const tagItem& item : items) {
        if (const auto grid = RequireGrid(kType, item.n16Index, 0)) grid->Init(item);
    }
    for (const tagEquip& equip : equips) {
        if (const auto grid = RequireGrid(kType, equip.sItem.n16Index, 0)) grid->Init(equip);
    }
    // One notification covers both lists, so listeners never see only the first one applied.
    itemListeners.Notify(&ItemListener::OnItemContainerUpdated, kType);
}

void ItemRegion::ChangeItemContainerCapacity(int32_t conType, int32_t containerSize, int32_t dwId) {
    // Searches the map itself, because GetItemsContainer gives read-only access and cannot tell a
    // container without slots, which may be created here, from an unknown role.
    const auto role = allRoleItemContainers.find(Cache<RoleRegion>().ResolveRoleId(dwId));
    if (role == allRoleItemContainers.end()) return;
    if (conType < 0 || conType >= std::ssize(role->second) || containerSize < 0) {
        Logger::Warn("Container {0} cannot have {1} slots", conType, containerSize);
        return;
    }
    std::optional<ItemContainer>& slots = role->second[conType];
    // An unchanged size ends here, so listeners do not rebuild their views for nothing.
    if (slots && std::ssize(*slots) == containerSize) return;
    Resize(slots, conType, containerSize);
    itemListeners.Notify(&ItemListener::OnItemContainerUpdated, conType);
    ReportBagSpace(conType);
}

// Notifications

void ItemRegion::OnBagWeightChanged() {
    itemListeners.Notify(&ItemListener::OnBagWeightChanged);
}

void ItemRegion::OnItemChanged(const GameItemGrid& grid) {
    // Comes before the notification, so listeners run after the pets have been synchronised.
    if (grid.container == Constants::EICT_Equip) Cache<PetRegion>().SyncPetEquips(grid.gridIndex);
    itemListeners.Notify(&ItemListener::OnItemChanged, int32_t{grid.container}, int32_t{grid.gridIndex});
    ReportBagSpace(grid.container);
}

}  // namespace tyrsk
