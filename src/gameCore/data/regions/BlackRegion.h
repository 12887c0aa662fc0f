#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace social {
struct NET_SIS_delete_black_list;
struct NET_SIS_move_to_black_list;
struct NET_SIS_send_black_list;
struct tagBlackInfo;
}  // namespace social

/// The roles that the player has blocked.
class BlackRegion {
public:
    class BlackListener {
    public:
        virtual void OnBlackListDataInited() {}
        virtual void OnBlackListUpdated() {}

    protected:
        ~BlackListener() = default;
    };

    void AddBlackListener(BlackListener* listener) { blackListeners.Add(listener); }
    void RemoveBlackListener(BlackListener* listener) { blackListeners.Remove(listener); }

    /// Null until the server has sent the list or a new entry. A complete new list is a new object, so call this again
    /// in OnBlackListDataInited.
    std::shared_ptr<const std::vector<social::tagBlackInfo>> PlayerBlackList() const { return playerBlackList; }
    /// -1 when the role is not listed.
    int FindBlackIndex(int32_t roleId) const;

    void InitPlayerBlacks(const social::NET_SIS_send_black_list& data);
    void UpdateBlacks(const social::NET_SIS_move_to_black_list& data);
    void UpdateBlacks(const social::NET_SIS_delete_black_list& data);
    void TrySetBlackOnline(int32_t roleId, bool online);
    void ClearBlackList() { playerBlackList.reset(); }

private:
    ListenerList<BlackListener> blackListeners;
    std::shared_ptr<std::vector<social::tagBlackInfo>> playerBlackList;
};

}  // namespace tyrsk
