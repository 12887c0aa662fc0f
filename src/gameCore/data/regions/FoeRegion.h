#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace social {
struct NET_SIS_add_enemy;
struct NET_SIS_delete_enemy_list;
struct NET_SIS_send_enemy_list;
struct tagEnemyInfo;
}  // namespace social

/// The player's foes.
class FoeRegion {
public:
    class FoeListener {
    public:
        virtual void OnFoeListDataInited() {}
        virtual void OnFoeListUpdated() {}

    protected:
        ~FoeListener() = default;
    };

    void AddFoeListener(FoeListener* listener) { foeListeners.Add(listener); }
    void RemoveFoeListener(FoeListener* listener) { foeListeners.Remove(listener); }

    /// Null until the server has sent the list or a new entry. A complete new list is a new object, so call this again
    /// in OnFoeListDataInited.
    std::shared_ptr<const std::vector<social::tagEnemyInfo>> PlayerFoeList() const { return playerFoeList; }
    /// -1 when the role is not listed.
    int FindFoeIndex(int32_t roleId) const;

    void InitPlayerFoes(const social::NET_SIS_send_enemy_list& data);
    void UpdateFoes(const social::NET_SIS_add_enemy& data);
    void UpdateFoes(const social::NET_SIS_delete_enemy_list& data);
    void TrySetFoeOnline(int32_t roleId, bool online);
    void ClearFoeList() { playerFoeList.reset(); }

private:
    ListenerList<FoeListener> foeListeners;
    std::shared_ptr<std::vector<social::tagEnemyInfo>> playerFoeList;
};

}  // namespace tyrsk
