#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"
#include "gameCore/data/stall/GameStallGrid.h"

namespace tyrsk {

struct NET_G2C_NEW_STALL_UPDATE_ITEM;
struct tagNewStallData;

/// The goods of the player's own running stall.
class StallRegion {
public:
    class IStallListener {
    public:
        virtual void OnStallListChanged() {}
        virtual void OnStallItemChanged(GameStallGrid::GridType /*gt*/, int32_t /*itemStallPos*/, int64_t /*oldItemId*/,
                                        int64_t /*newItemId*/) {}
        virtual void OnStallStateChanged() {}

    protected:
        ~IStallListener() = default;
    };

    void AddStallListener(IStallListener* listener) { stallListeners.Add(listener); }
    void RemoveStallListener(IStallListener* listener) { stallListeners.Remove(listener); }

    /// What the role's state says.
    bool IsPlayerRoleInStalling() const;
    /// Whether there are stall data, whatever the state says.
    bool CheckIsStalling() const { return stallData != nullptr; }
    /// Null, like the two item slots, unless the player is stalling.
    std::shared_ptr<GameStallData> StallData() const { return IsPlayerRoleInStalling() ? stallData : nullptr; }
    GameStallGrid* FindEmptyStallGrid() const { return FindStallGrid(0); }
    GameStallGrid* FindStallGrid(int64_t itemId) const;

    /// For a message about the player's own stall. Changes before its start are ignored.
    void UpdateRoleStall(const NET_G2C_NEW_STALL_UPDATE_ITEM& data);
    void InitStallData(std::span<const tagNewStallData> entries);
    /// When the player ends stalling. Nobody is told.
    void ClearAllStallGrids();
    void OnStallStateChanged() { stallListeners.Notify(&IStallListener::OnStallStateChanged); }

private:
    /// False when it leaves the slot alone.
    using GridChange = bool (*)(GameStallGrid& grid, const tagNewStallData& entry);

    void ChangeStallGrids(std::span<const tagNewStallData> entries, GridChange change);

    ListenerList<IStallListener> stallListeners;
    std::shared_ptr<GameStallData> stallData;
};

}  // namespace tyrsk
