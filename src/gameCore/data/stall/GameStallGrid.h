#pragma once

#include <cstdint>

namespace config {
struct ItemTmpl;
struct MonsterTmpl;
}  // namespace config

namespace tyrsk {

class GameItemGrid;
class GameStallData;
struct BaseRoleSync;
struct tagNewStallData;

/// One slot of a stall: what is on offer, at what price, and how many are left.
class GameStallGrid {
public:
    enum class ContainerType { stallPrepare, stalling };
    enum class GridType { item, pet };

    /// In messages, the item slots have the indices from 1, and the pet slots those from 101.
    static constexpr int kFirstItemIndex = 1;
    static constexpr int kFirstPetIndex = 101;

    GameStallGrid(GameStallData& stallData, ContainerType conType, GridType gridType, uint8_t gridIndex)
        : conType(conType), gridIndex(gridIndex), gridType(gridType), stallData(stallData) {}

    bool IsEmpty() const { return itemOrPetId == 0; }
    int64_t Identity() const { return itemOrPetId; }
    int32_t PetId() const { return static_cast<int32_t>(itemOrPetId); }
    uint8_t WireIndex() const {
        return static_cast<uint8_t>(gridIndex + (gridType == GridType::pet ? kFirstPetIndex : kFirstItemIndex));
    }

    void Init(const tagNewStallData& d);
    /// The next two functions put one of the player's items or pets into the stall that the player is preparing.
    void Init(const GameItemGrid& itemGrid, int32_t priceType, int32_t price);
    void Init(const BaseRoleSync& petData, int32_t priceType, int32_t price);
    // The next two functions read their values from GameStallDetailDataCache again.
    /// Also reads the quality.
    void InitStrengthenLevel();
    void InitPetLevel();
    void Clear();

    const ContainerType conType;
    /// The index within the slot's row, from 0.
    const uint8_t gridIndex;
    const GridType gridType;
    GameStallData& stallData;

    /// An item's serial or a pet's role id.
    int64_t itemOrPetId = 0;
    const config::ItemTmpl* tmpl = nullptr;
    /// Null for an item, and for a pet of an unknown kind.
    const config::MonsterTmpl* petTmpl = nullptr;
    /// A currency code.
    int32_t priceType = 0;
    /// The price of one piece.
    int32_t price = 0;
    /// 0 means sold out.
    int32_t itemNum = 0;
    // These are 0 until a detail record has arrived.
    int32_t itemStrengthenLevel = 0;
    int32_t quality = 0;
    int32_t petLevel = 0;

private:
    void Offer(int64_t id, int32_t count, int32_t currency, int32_t unitPrice);
};

}  // namespace tyrsk
