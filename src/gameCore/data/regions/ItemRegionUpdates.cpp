/*
 * Applies item messages to the grids of a role: new items, changed counts and data, removals,
 * moves and reordering. A handler finds its grid, changes it and then notifies the listeners, so
 * that they see the new state. The move handlers turn a message into two ItemMove objects, which
 * hold the items while ApplyMoves empties the sources and fills the destinations. A move or order
 * that fails its checks is logged and changes nothing.
 */
#include "gameCore/data/regions/ItemRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/HotFix.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameProtocal/tyrsk/ItemContainers.h"

namespace tyrsk {

namespace {

void ReportCount(const char* hotFixMethod, int32_t conType, int64_t itemId, int32_t itemTmplId, int32_t itemNum) {
    HotFix::Call(hotFixMethod, conType, itemId, itemTmplId, itemNum);
}

void ReportNewItem(const tagItem& item) {
    ReportCount("OnItemNewAdded", item.eConType, item.n64_serial, item.dw_data_id, item.n16Num);
}

// The list may be shorter than the container, but not empty: with 4 slots, {2, 0} passes, while
// {2, 2} and {0, 4} fail.
bool NamesDistinctSlots(std::span<const int16_t> indices, size_t slotCount) {
    std::vector<bool> named(slotCount);
    for (const int16_t index : indices) {
        if (index < 0 || index >= std::ssize(named) || named[index]) return false;
        named[index] = true;
    }
    return !indices.empty();
}

void RemindOfWear(const GameItemGrid& grid) {
    const config::ItemTmpl* tmpl = grid.tmpl();
    if (!tmpl || grid.container != Constants::EICT_Equip || tmpl->equip_position == Constants::EEP_Blood) return;
    if (grid.maxDurability() <= 0) return;
    // The casts keep the fraction: 15 of 100 gives 0.15, where integer division would give 0.
    if (float(grid.curDurability()) / float(grid.maxDurability()) < GAMECFG::Instance().durabilityRemind)
        Raise(ChatNotice{StringConfig::GetFormatValue("E_Client_413", tmpl->name), Constants::ESCC_System});
}

}  // namespace

void ItemRegion::ChangeItemNum(const NET_SIS_item_add& data, int32_t dwId) {
    const auto grid = RequireGrid(data.eConType, data.n16Index, dwId);
    if (!grid || grid->IsEmpty()) return;
    const auto item = grid->item();
    // The message carries the new total, so the gain must be taken before the overwrite: a stack
    // of 5 that becomes 8 gains 3. A drop gives a negative gain and raises no ItemGained.
    const int32_t gain = data.n16Num - item->n16Num;
    item->n16Num = data.n16Num;
    OnItemChanged(*grid);
    if (gain > 0 && data.eCreateMode != Constants::kItemAquireModeUnpack) Raise(ItemGained{grid, gain});
    ReportCount("OnItemNumChanged", data.eConType, data.n64_serial, item->dw_data_id, data.n16Num);
}

void ItemRegion::AddNewItem(const tagItem& item, int32_t dwId) {
    const auto grid = RequireGrid(item.eConType, item.n16Index, dwId);
    if (!grid) return;
    grid->Init(item);
    OnItemChanged(*grid);
    ReportNewItem(item);
    if (item.eConType == Constants::EICT_Bag && item.eCreateMode != Constants::kItemAquireModeUnpack)
        Raise(ItemGained{grid, item.n16Num});
}

void ItemRegion::AddNewEquip(const tagEquip& equip, int32_t dwId) {
    const auto grid = RequireGrid(equip.sItem.eConType, equip.sItem.n16Index, dwId);
    if (!grid) return;
    grid->Init(equip);
    OnItemChanged(*grid);
    ReportNewItem(equip.sItem);
    if (equip.sItem.eConType == Constants::EICT_Bag) Raise(ItemGained{grid, std::nullopt});
}

void ItemRegion::ChangeItem(const NET_S2C_update_item_info& data, int32_t dwId) {
    const auto grid = FindItemInAllContainers(data.sInfo.n64Serial, dwId);
    if (!grid) return;
    // Read before UpdateItem overwrites it, so that an update which leaves the durability alone
    // brings no wear reminder.
    const int32_t durability = grid->curDurability();
    grid->UpdateItem(data.sInfo);
    if (grid->curDurability() != durability) RemindOfWear(*grid);
    if (grid->container == Constants::EICT_Equip) UpdateEquipRepairRedPoint(*grid);
    OnItemChanged(*grid);
}

void ItemRegion::RemoveItem(const NET_SIS_item_remove& remove, int32_t dwId) {
    const auto refuse = [&](const char* reason) { Logger::Warn("{0}{1}", reason, ToFormatString(remove)); };
    if (!GetItemsContainer(remove.eConType, dwId)) return refuse("删除错误! 未找到物品容器!");
    const auto grid = GetItemGrid(remove.eConType, remove.n16Index, dwId);
    if (!grid) return refuse("删除错误! 索引下标越界!");
    // This pointer keeps the item alive after Clear, because the report at the end still reads its
    // dw_data_id.
    const auto item = grid->item();
    if (!item || item->n64_serial != remove.n64_serial) return refuse("删除错误! 未找到物品");

    const config::ItemTmpl* tmpl = grid->tmpl();
    // n16Num is what remains, not what is taken away. With 3 left, a stackable item gets the count
    // 3, and an item that does not stack but has several uses gets 3 uses.
    if (remove.n16Num == 0)
        grid->Clear();
    else if (tmpl && tmpl->stack_number > 1)
        item->n16Num = remove.n16Num;
    else if (tmpl && tmpl->use_times > 1)
        item->nUseTimes = remove.n16Num;
    OnItemChanged(*grid);
    ReportCount("OnItemNumChanged", remove.eConType, remove.n64_serial, item->dw_data_id, remove.n16Num);
    if (remove.eConType == Constants::EICT_Equip) UpdateAllEquipRepairRedPoint();
}

// Moves

/// The move of one of the two items in a move message.
struct ItemRegion::ItemMove {
    /// `from` is null when the message has no item id, or when the role does not have the item. `to` is null when the
    /// slot does not exist.
    ItemMove(std::shared_ptr<GameItemGrid> from, std::shared_ptr<GameItemGrid> to, int16_t count)
        : from(std::move(from)), to(std::move(to)), count(count) {
        // Here a plain `from` would name the parameter, which is null after the move, so the
        // member needs `this->`. The item and its spec are taken now because ApplyMoves clears the
        // source grid.
        if (!this->from) return;
        item = this->from->item();
        spec = this->from->equipSpec();
    }

    /// False when there is no item, or when the item merges into another stack and so no longer exists.
    bool Arrives() const { return item && count > 0; }

    std::shared_ptr<GameItemGrid> from;
    std::shared_ptr<GameItemGrid> to;
    int16_t count;
    std::shared_ptr<tagItem> item;
    std::shared_ptr<tagEquipSpec> spec;
    // When empty, the item keeps its dwHeroId.
    std::optional<int32_t> newWearer;
};

// Carries out both moves or neither: the checks come before the first change, so a refusal leaves
// the grids as they were.
bool ItemRegion::ApplyMoves(ItemMove& first, ItemMove& second) {
    // A missing destination matters only for an item that arrives. Two items may not arrive at one
    // slot, nor may both moves take from the same grid.
    const bool strays = (first.Arrives() && !first.to) || (second.Arrives() && !second.to);
    const bool collide = first.Arrives() && second.Arrives() && first.to == second.to;
    const bool doubles = first.from && first.from == second.from;
    if (strays || collide || doubles) return false;

    // Listeners receive a position without its role. So the same position of two roles needs only one notification.
    ItemContainer touched;
    const auto touch = [&](const std::shared_ptr<GameItemGrid>& grid) {
        const auto samePosition = [&](const auto& other) {
            return other->container == grid->container && other->gridIndex == grid->gridIndex;
        };
        if (grid && std::ranges::none_of(touched, samePosition)) touched.push_back(grid);
    };
    // Both sources are emptied before either destination is filled. In a swap of slots 3 and 5,
    // putting the first item in 5 and then clearing 5 for the second move would wipe it out.
    for (ItemMove* move : {&first, &second}) {
        if (move->from) move->from->Clear();
        touch(move->from);
    }
    for (ItemMove* move : {&first, &second}) {
        // An item that merges away does not arrive, but listeners still hear of its destination.
        if (move->item) touch(move->to);
        if (!move->Arrives()) continue;
        move->item->n16Index = static_cast<int16_t>(move->to->gridIndex);
        move->item->n16Num = move->count;
        if (move->newWearer) move->item->dwHeroId = *move->newWearer;
        move->to->Init(move->item, move->spec);
    }
    for (const auto& grid : touched) OnItemChanged(*grid);
    return true;
}

void ItemRegion::ChangeItemPosition(const NET_SIS_item_position_change& data) {
    const auto source = [&](int64_t serial) { return serial != 0 ? FindItem(data.eConType, serial) : nullptr; };
    ItemMove first(source(data.n64Serial1), GetItemGrid(data.eConType, data.n16PosDst1), data.n16Num1);
    ItemMove second(source(data.n64Serial2), GetItemGrid(data.eConType, data.n16PosDst2), data.n16Num2);
    // A split: the new stack starts as a copy of the first item, a separate object that can take
    // its own slot and count. A stack of 10 split into 7 and 3 comes with n16Num1 = 7 and n16Num2
    // = 3.
    if (first.item && !second.item && data.bCreateItem == 1) {
        second.item = std::make_shared<tagItem>(*first.item);
        second.item->n64_serial = data.n64Serial2;
    }
    if (!ApplyMoves(first, second)) Logger::Warn("Refused an impossible move: {0}", ToFormatString(data));
}

void ItemRegion::ChangeItemPosition(const NET_SIS_item_position_change_extend& data) {
    const auto source = [&](int32_t conType, int64_t serial, int32_t roleId) {
        return serial != 0 ? FindItem(conType, serial, roleId) : nullptr;
    };
    // The two moves run in opposite directions: the first item goes from dwSrcHeroId to
    // dwDestHeroId, the second from dwDestHeroId to dwSrcHeroId.
    ItemMove first(source(data.eConTypeSrc1, data.n64Serial1, data.dwSrcHeroId),
                   GetItemGrid(data.eConTypeDst1, data.n16PosDst1, data.dwDestHeroId), data.n16Num1);
    ItemMove second(source(data.eConTypeSrc2, data.n64Serial2, data.dwDestHeroId),
                    GetItemGrid(data.eConTypeDst2, data.n16PosDst2, data.dwSrcHeroId), data.n16Num2);
    first.newWearer = data.dwDestHeroId;
    if (!ApplyMoves(first, second)) {
        Logger::Warn("Refused an impossible move: {0}", ToFormatString(data));
        return;
    }
    if (data.eConTypeSrc1 == Constants::EICT_Equip || data.eConTypeDst1 == Constants::EICT_Equip)
        UpdateAllEquipRepairRedPoint();

    const auto report = [](const ItemMove& move, int32_t conType, int32_t toConType) {
        // A merged item is reported too, since the move still holds it after its grid was cleared.
        if (!move.item) return;
        HotFix::Call("OnItemPositionChangeExtend", conType, move.item->n64_serial, move.item->dw_data_id, toConType);
    };
    report(first, data.eConTypeSrc1, data.eConTypeDst1);
    report(second, data.eConTypeSrc2, data.eConTypeDst2);
}

// `reorderIndex[i]` names the old slot whose contents go to slot i: {2, 0} puts old slot 2 into
// slot 0 and old slot 0 into slot 1. Slots past the end of the list stay empty.
void ItemRegion::ReorderItemsContainer(int32_t containerType, std::span<const int16_t> reorderIndex, int32_t dwId) {
    const ItemContainer* slots = GetItemsContainer(containerType, dwId);
    if (!slots || !NamesDistinctSlots(reorderIndex, slots->size())) {
        Logger::Warn("Refused an impossible order for container {0}", containerType);
        return;
    }
    // Works from copies, since filling slot 0 directly would lose its old contents before a later
    // entry could read them.
    std::vector<GameItemGrid> taken;
    for (const int16_t index : reorderIndex) taken.push_back(*(*slots)[index]);
    for (const auto& grid : *slots) grid->Clear();
    for (size_t i = 0; i < taken.size(); ++i) {
        if (taken[i].IsEmpty()) continue;
        taken[i].item()->n16Index = static_cast<int16_t>(i);
        (*slots)[i]->Init(taken[i].item(), taken[i].equipSpec());
    }
    itemListeners.Notify(&ItemListener::OnItemContainerUpdated, containerType);
}

}  // namespace tyrsk
