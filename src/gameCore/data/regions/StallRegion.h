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

/// The goods in the player's own open stall.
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

    /// Whether ERS_Stall is set in the state of the player's role.
    bool IsPlayerRoleInStalling() const;
    /// Whether stall data exists, whatever the role's state is.
    bool CheckIsStalling() const { return stallData != nullptr; }
    /// The next three functions return null unless the player's stall is open.
    std::shared_ptr<GameStallData> StallData() const { return IsPlayerRoleInStalling() ? stallData : nullptr; }
    GameStallGrid* FindEmptyStallGrid() const { return FindStallGrid(0); }
    GameStallGrid* FindStallGrid(int64_t itemId) const;

    /// Call this only for the player's own stall. Ignores changes that arrive before the stall has opened.
    void UpdateRoleStall(const NET_G2C_NEW_STALL_UPDATE_ITEM& data);
    void InitStallData(std::span<const tagNewStallData> entries);
    /// Discards the stall data. Does not notify the listeners.
    void ClearAllStallGrids();
    void OnStallStateChanged() { stallListeners.Notify(&IStallListener::OnStallStateChanged); }

private:
    /// Returns false when it does not change the slot.
    using GridChange = bool (*)(GameStallGrid& grid, const tagNewStallData& entry);

    void ChangeStallGrids(std::span<const tagNewStallData> entries, GridChange change);

    ListenerList<IStallListener> stallListeners;
    std::shared_ptr<GameStallData> stallData;
};

}  // namespace tyrsk
