#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameCore/data/stall/GameStallGrid.h"

namespace tyrsk {

/// The content of one stall: a row of item slots and an equally long row of pet slots. A slot lives as long as its
/// stall, so whoever keeps one keeps `Ref<GameStallGrid>(grid, Lifetime(&grid->stallData))`.
class GameStallData : public zevrin::Tracked {
public:
    GameStallData(GameStallGrid::ContainerType conType, bool isPlayerSelf);
    GameStallData(const GameStallData&) = delete;
    GameStallData& operator=(const GameStallData&) = delete;

    /// The owner.
    int32_t roleId() const { return ownerId; }
    /// Throws on the player's own stall.
    void SetRoleId(int32_t id);

    /// By wire index. One that addresses no slot is logged and gives null.
    GameStallGrid* GetStallGrid(int index);
    /// Replaces the whole content.
    void Init(std::span<const tagNewStallData> data);
    void Clear();

    // The first slot that matches, or null.
    GameStallGrid* FindItemGrid(int64_t id);
    GameStallGrid* FindPetGrid(int64_t id);
    GameStallGrid* FindEmptyItemGrid() { return FindItemGrid(0); }
    GameStallGrid* FindEmptyPetGrid() { return FindPetGrid(0); }

    /// For detail records that arrive after the content.
    void RefreshAllItemsStrengthenLevel();
    void RefreshAllPetsLevel();

    std::vector<GameStallGrid> itemGrids;
    std::vector<GameStallGrid> petGrids;
    const bool IsPlayerSelfStallData;

private:
    int32_t ownerId;
};

}  // namespace tyrsk
