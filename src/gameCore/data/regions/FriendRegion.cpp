/*
 * Answers friend queries from one shared list and applies server messages to it, telling the
 * listeners after each change. The list pointer is null until a complete list or a first new
 * friend creates it. An index of 0 or more therefore also proves that the list exists.
 */
#include "gameCore/data/regions/FriendRegion.h"

#include "gameConfigs/Constants.h"
#include "gameCore/data/RecordList.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk {

int FriendRegion::FindFirendIndex(int32_t roleId) const {
    return LastIndexOf(playerFriendList, &social::tagFriendInfo::dwFriendID, roleId);
}

void FriendRegion::InitPlayerFriendList(const social::NET_SIS_send_friend_list& data) {
    // Makes a new object, so holders of the old pointer keep a list that no longer changes.
    playerFriendList = std::make_shared<std::vector<social::tagFriendInfo>>(data.FriendInfo);
    friendListeners.Notify(&FriendListener::OnFriendListDataInited);
}

const social::tagFriendInfo* FriendRegion::FindFirendData(int32_t roleId) const {
    // The ids 0 and -1 count as no role and are not looked up.
    const int index = roleId == 0 || roleId == -1 ? -1 : FindFirendIndex(roleId);
    return index < 0 ? nullptr : &(*playerFriendList)[index];
}

bool FriendRegion::IsOnlineFriend(int32_t roleId) const {
    const social::tagFriendInfo* info = FindFirendData(roleId);
    return info && info->bOnline != 0;
}

void FriendRegion::TryRequestPlayerFriendAndEnemyList() {
    // An empty list counts as loaded. Only a null one leads to a request.
    if (!playerFriendList) RequestInitState(Constants::ERIT_FrindAndEnemy);
}

void FriendRegion::RequestRefreshPlayerFriendList() {
    RequestInitState(Constants::ERIT_Friend);
}

void FriendRegion::UpdateFriends(const social::NET_SIS_role_make_friend& data) {
    // A repeated message for a listed friend adds no second entry and notifies nobody.
    if (FindFirendIndex(data.dwDestRoleID) >= 0) return;
    Ensure(playerFriendList)
        .push_back({.dwFriendID = data.dwDestRoleID,
                    .nLevel = data.nLevel,
                    .eClassType = data.eClassType,
                    .bySex = data.by_sex,
                    .bOnline = data.bOnline,
                    .byRebirthLv = data.byRebirthLv,
                    .n32Rating = data.n32Rating});
    friendListeners.Notify(&FriendListener::OnFriendListUpdated);
}

void FriendRegion::UpdateFriends(const social::NET_SIS_role_cancel_friend& data) {
    if (RemoveAt(playerFriendList, FindFirendIndex(data.dwDestRoleID)))
        friendListeners.Notify(&FriendListener::OnFriendListUpdated);
}

void FriendRegion::TrySetFriendOnline(int32_t roleId, bool online) {
    const int index = FindFirendIndex(roleId);
    if (index < 0) return;
    (*playerFriendList)[index].bOnline = online;
    // Passes the id because the other entries are unchanged.
    friendListeners.Notify(&FriendListener::OnFriendUpdated, roleId);
}

}  // namespace tyrsk
