#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace social {
struct NET_SIS_role_cancel_friend;
struct NET_SIS_role_make_friend;
struct NET_SIS_send_friend_list;
struct tagFriendInfo;
}  // namespace social

/// The player's friends.
class FriendRegion {
public:
    class FriendListener {
    public:
        virtual void OnFriendListDataInited() {}
        virtual void OnFriendListUpdated() {}
        virtual void OnFriendUpdated(int32_t /*friendId*/) {}

    protected:
        ~FriendListener() = default;
    };

    void AddFriendListener(FriendListener* listener) { friendListeners.Add(listener); }
    void RemoveFriendListener(FriendListener* listener) { friendListeners.Remove(listener); }

    /// Null until the server has sent the list or a new entry. A complete new list is a new object, so call this again
    /// in OnFriendListDataInited.
    std::shared_ptr<const std::vector<social::tagFriendInfo>> PlayerFriendList() const { return playerFriendList; }
    /// -1 when the role is not listed.
    int FindFirendIndex(int32_t roleId) const;
    /// The pointer is valid until the list changes.
    const social::tagFriendInfo* FindFirendData(int32_t roleId) const;
    bool IsOnlineFriend(int32_t roleId) const;

    /// Requests the friends, the foes and the black list, unless PlayerFriendList() already exists.
    void TryRequestPlayerFriendAndEnemyList();
    void RequestRefreshPlayerFriendList();

    void InitPlayerFriendList(const social::NET_SIS_send_friend_list& data);
    void UpdateFriends(const social::NET_SIS_role_make_friend& data);
    void UpdateFriends(const social::NET_SIS_role_cancel_friend& data);
    void TrySetFriendOnline(int32_t roleId, bool online);
    void ClearFriendList() { playerFriendList.reset(); }

private:
    ListenerList<FriendListener> friendListeners;
    std::shared_ptr<std::vector<social::tagFriendInfo>> playerFriendList;
};

}  // namespace tyrsk
