#include "gameCore/data/regions/BlackRegion.h"

#include "gameCore/data/RecordList.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk {

int BlackRegion::FindBlackIndex(int32_t roleId) const {
    return LastIndexOf(playerBlackList, &social::tagBlackInfo::dwBlackID, roleId);
}

void BlackRegion::InitPlayerBlacks(const social::NET_SIS_send_black_list& data) {
    playerBlackList = std::make_shared<std::vector<social::tagBlackInfo>>(data.BlackInfo);
    blackListeners.Notify(&BlackListener::OnBlackListDataInited);
}

void BlackRegion::UpdateBlacks(const social::NET_SIS_move_to_black_list& data) {
    if (FindBlackIndex(data.dwDestRoleID) >= 0) return;
    Ensure(playerBlackList)
        .push_back({.dwBlackID = data.dwDestRoleID,
                    .nLevel = data.nLevel,
                    .eClassType = data.eClassType,
                    .bySex = data.by_sex,
                    .bOnline = data.bOnline,
                    .byRebirthLv = data.byRebirthLv});
    blackListeners.Notify(&BlackListener::OnBlackListUpdated);
}

void BlackRegion::UpdateBlacks(const social::NET_SIS_delete_black_list& data) {
    if (RemoveAt(playerBlackList, FindBlackIndex(data.dwDestRoleID)))
        blackListeners.Notify(&BlackListener::OnBlackListUpdated);
}

void BlackRegion::TrySetBlackOnline(int32_t roleId, bool online) {
    const int index = FindBlackIndex(roleId);
    if (index < 0) return;
    (*playerBlackList)[index].bOnline = online;
    blackListeners.Notify(&BlackListener::OnBlackListUpdated);
}

}  // namespace tyrsk
