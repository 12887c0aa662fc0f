/*
 * Applies stall updates to the player's stall data and tells the listeners. UpdateRoleStall picks
 * the path from the state: opening fills the whole stall through InitStallData, and the other
 * handled states send each entry through ChangeStallGrids with one of three small functions. Their
 * result says whether the slot changed, which decides whether the listeners hear of it.
 */
#include "gameCore/data/regions/StallRegion.h"

#include "gameConfigs/Constants.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/stall/GameStallData.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Stall.h"

namespace tyrsk {
namespace {

bool OnStallItemUp(GameStallGrid& grid, const tagNewStallData& entry) {
    grid.Init(entry);
    return true;
}

bool OnStallItemDown(GameStallGrid& grid, const tagNewStallData&) {
    grid.Clear();
    return true;
}

/// Updates the number of items that are left. A sold-out item keeps its slot.
bool OnStallItemSold(GameStallGrid& grid, const tagNewStallData& entry) {
    // The slot may hold another item by now. Then the sale does not concern it, and no listener is
    // called.
    if (entry.n64Serial != grid.itemOrPetId) return false;
    grid.itemNum = entry.n16Count;
    return true;
}

}  // namespace

bool StallRegion::IsPlayerRoleInStalling() const {
    const auto att = Cache<RoleRegion>().PlayerRoleAttData();
    return att && (att->n64RoleState & Constants::ERS_Stall) != 0;
}

GameStallGrid* StallRegion::FindStallGrid(int64_t itemId) const {
    const auto stall = StallData();
    return stall ? stall->FindItemGrid(itemId) : nullptr;
}

void StallRegion::UpdateRoleStall(const NET_G2C_NEW_STALL_UPDATE_ITEM& data) {
    using Update = NET_G2C_NEW_STALL_UPDATE_ITEM;
    switch (data.state) {
        case Update::E_NEWSTALL_START:
        case Update::E_NEWSTALL_LOOK_OTHER: return InitStallData(data.data);
        case Update::E_NEWSTALL_ITEMUP: return ChangeStallGrids(data.data, OnStallItemUp);
        case Update::E_NEWSTALL_ITEMDOWN: return ChangeStallGrids(data.data, OnStallItemDown);
        case Update::E_NEWSTALL_BUY: return ChangeStallGrids(data.data, OnStallItemSold);
        default: return;
    }
}

void StallRegion::InitStallData(std::span<const tagNewStallData> entries) {
    // Reuses the object while one exists, so pointers from StallData() stay current when the stall
    // is filled again.
    if (!stallData) stallData = std::make_shared<GameStallData>(GameStallGrid::ContainerType::stalling, true);
    stallData->Init(entries);
    stallListeners.Notify(&IStallListener::OnStallListChanged);
}

void StallRegion::ChangeStallGrids(std::span<const tagNewStallData> entries, GridChange change) {
    for (const tagNewStallData& entry : entries) {
        const std::shared_ptr<GameStallData> stall = stallData;  // keeps the stall, because a listener may end it
        GameStallGrid* grid = stall ? stall->GetStallGrid(entry.byIndex) : nullptr;
        if (!grid) continue;
        // Take the id first, because the change may overwrite it and the listeners need both.
        const int64_t oldId = grid->itemOrPetId;
        if (change(*grid, entry))
            stallListeners.Notify(&IStallListener::OnStallItemChanged, grid->gridType, grid->gridIndex, oldId,
                                  grid->itemOrPetId);
    }
}

void StallRegion::ClearAllStallGrids() {
    // A change in progress still holds its own pointer; later entries of that message find no
    // stall and are skipped.
    stallData.reset();
}

}  // namespace tyrsk
