#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameCore/data/stall/GameStallGrid.h"

namespace tyrsk {

/// The content of one stall: a row of item slots, and a row of as many pet slots. The slots exist as long as the stall,
/// so keep a slot as `Ref<GameStallGrid>(grid, Lifetime(&grid->stallData))`.
class GameStallData : public zevrin::Tracked {
public:
    GameStallData(GameStallGrid::ContainerType conType, bool isPlayerSelf);
    GameStallData(const GameStallData&) = delete;
    GameStallData& operator=(const GameStallData&) = delete;

    /// The role id of the owner.
    int32_t roleId() const { return ownerId; }
    /// Throws InvalidOperationError for the player's own stall.
    void SetRoleId(int32_t id);

    /// `index` is the slot's index in messages. Logs a warning and returns null when there is no such slot.
    GameStallGrid* GetStallGrid(int index);
    /// Replaces the whole content.
    void Init(std::span<const tagNewStallData> data);
    void Clear();

    // The first slot that matches, or null.
    GameStallGrid* FindItemGrid(int64_t id);
    GameStallGrid* FindPetGrid(int64_t id);
    GameStallGrid* FindEmptyItemGrid() { return FindItemGrid(0); }
    GameStallGrid* FindEmptyPetGrid() { return FindPetGrid(0); }

    /// Call these when detail records arrive after the stall's content.
    void RefreshAllItemsStrengthenLevel();
    void RefreshAllPetsLevel();

    std::vector<GameStallGrid> itemGrids;
    std::vector<GameStallGrid> petGrids;
    const bool IsPlayerSelfStallData;

private:
    int32_t ownerId;
};

}  // namespace tyrsk
