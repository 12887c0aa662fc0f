#include "gameCore/data/regions/FoeRegion.h"

#include "gameCore/data/RecordList.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk {

int FoeRegion::FindFoeIndex(int32_t roleId) const {
    return LastIndexOf(playerFoeList, &social::tagEnemyInfo::dwEnemyID, roleId);
}

void FoeRegion::InitPlayerFoes(const social::NET_SIS_send_enemy_list& data) {
    playerFoeList = std::make_shared<std::vector<social::tagEnemyInfo>>(data.EnemyInfo);
    foeListeners.Notify(&FoeListener::OnFoeListDataInited);
}

void FoeRegion::UpdateFoes(const social::NET_SIS_add_enemy& data) {
    if (FindFoeIndex(data.info.dwEnemyID) >= 0) return;
    Ensure(playerFoeList).push_back(data.info);
    foeListeners.Notify(&FoeListener::OnFoeListUpdated);
}

void FoeRegion::UpdateFoes(const social::NET_SIS_delete_enemy_list& data) {
    if (RemoveAt(playerFoeList, FindFoeIndex(data.dwDestRoleID))) foeListeners.Notify(&FoeListener::OnFoeListUpdated);
}

void FoeRegion::TrySetFoeOnline(int32_t roleId, bool online) {
    const int index = FindFoeIndex(roleId);
    if (index < 0) return;
    (*playerFoeList)[index].bOnline = online;
    foeListeners.Notify(&FoeListener::OnFoeListUpdated);
}

}  // namespace tyrsk
