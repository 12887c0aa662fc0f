/*
 * Builds the item row and the pet row of a stall, fills them from server messages and finds slots
 * by message index or by id. The constructor creates the slots, and the other methods only change
 * their content, so the pointers they return stay usable while the stall exists.
 */
#include "gameCore/data/stall/GameStallData.h"

#include <algorithm>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/Stall.h"

namespace tyrsk {
namespace {

/// With more item slots, their indices in messages would overlap the indices of the pet slots.
constexpr int kMaxSlots = GameStallGrid::kFirstPetIndex - GameStallGrid::kFirstItemIndex;

GameStallGrid* FindGrid(std::vector<GameStallGrid>& row, int64_t id) {
    const auto found = std::ranges::find(row, id, &GameStallGrid::itemOrPetId);
    return found == row.end() ? nullptr : &*found;
}

}  // namespace

GameStallData::GameStallData(GameStallGrid::ContainerType conType, bool isPlayerSelf)
    : IsPlayerSelfStallData(isPlayerSelf), ownerId(isPlayerSelf ? Cache<RoleRegion>().playerRoleId() : 0) {
    // The cap is 101 - 1 = 100 slots in each row. The last pet slot then has the message index 101
    // + 99 = 200, which still fits into a `uint8_t`.
    const int slots = std::min(GAMECFG::Instance().stallGridNum, kMaxSlots);
    for (uint8_t i = 0; i < slots; ++i) {
        itemGrids.emplace_back(*this, conType, GameStallGrid::GridType::item, i);
        petGrids.emplace_back(*this, conType, GameStallGrid::GridType::pet, i);
    }
}

void GameStallData::SetRoleId(int32_t id) {
    if (IsPlayerSelfStallData) throw InvalidOperationError("the player's own stall cannot change its owner");
    ownerId = id;
}

GameStallGrid* GameStallData::GetStallGrid(int index) {
    // Index 3 gives item slot 2, and index 103 gives pet slot 2. Index 0 gives slot -1, which the
    // range check below turns away.
    const bool isPet = index >= GameStallGrid::kFirstPetIndex;
    std::vector<GameStallGrid>& row = isPet ? petGrids : itemGrids;
    const int slot = index - (isPet ? GameStallGrid::kFirstPetIndex : GameStallGrid::kFirstItemIndex);
    if (slot >= 0 && slot < std::ssize(row)) return &row[slot];
    Logger::Warn("A stall has no slot {0}", index);
    return nullptr;
}

void GameStallData::Init(std::span<const tagNewStallData> data) {
    // Slots that the message does not list must end up empty. An entry with an unknown index is
    // skipped, and the rest are still used.
    Clear();
    for (const tagNewStallData& entry : data) {
        if (GameStallGrid* grid = GetStallGrid(entry.byIndex)) grid->Init(entry);
    }
}

void GameStallData::Clear() {
    for (GameStallGrid& grid : itemGrids) grid.Clear();
    for (GameStallGrid& grid : petGrids) grid.Clear();
}

GameStallGrid* GameStallData::FindItemGrid(int64_t id) {
    return FindGrid(itemGrids, id);
}

GameStallGrid* GameStallData::FindPetGrid(int64_t id) {
    return FindGrid(petGrids, id);
}

void GameStallData::RefreshAllItemsStrengthenLevel() {
    for (GameStallGrid& grid : itemGrids) grid.InitStrengthenLevel();
}

void GameStallData::RefreshAllPetsLevel() {
    for (GameStallGrid& grid : petGrids) grid.InitPetLevel();
}

}  // namespace tyrsk
