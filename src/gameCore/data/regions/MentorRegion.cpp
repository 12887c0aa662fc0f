/*
 * Keeps the list of masters and apprentices in step with the server's messages. A complete list
 * replaces the old one, while later messages add, overwrite, remove or mark single entries, found
 * by role id. Listeners are told after the change.
 */
#include "gameCore/data/regions/MentorRegion.h"

#include "gameConfigs/Constants.h"
#include "gameCore/data/RecordList.h"
#include "gameProtocal/tyrsk/master/Master.h"

namespace tyrsk {

int MentorRegion::FindMentorIndex(int32_t roleId) const {
    return LastIndexOf(playerMentorList, &master::tagMPMember::dw_role_id, roleId);
}

void MentorRegion::InitPlayerMentorList(const master::NET_SIS_master_and_prentices& data) {
    // Even an empty list from the server makes the pointer non-null, so TryRequestPlayerMentorList
    // does not ask again until ClearMentorList.
    playerMentorList = std::make_shared<std::vector<master::tagMPMember>>(data.stMember);
    mentorListeners.Notify(&MentorListener::OnMentorListDataInited);
}

void MentorRegion::TryRequestPlayerMentorList() {
    if (!playerMentorList) RequestInitState(Constants::ERIT_MasterPrentice);
}

void MentorRegion::UpdateMentors(const master::NET_SIS_new_prentice& data) {
    auto& mentors = Ensure(playerMentorList);
    const int index = FindMentorIndex(data.stMember.dw_role_id);
    if (index < 0) {
        mentors.push_back(data.stMember);
    } else {
        mentors[index] = data.stMember;  // a complete list that arrived just before may already contain the role
    }
    mentorListeners.Notify(&MentorListener::OnMentorListUpdated);
}

void MentorRegion::UpdateMentors(const master::NET_SIS_master_prentice_break& data) {
    // A role that is not listed removes nothing, and the listeners stay undisturbed.
    if (RemoveAt(playerMentorList, FindMentorIndex(data.dw_role_id)))
        mentorListeners.Notify(&MentorListener::OnMentorListUpdated);
}

void MentorRegion::UpdateMentors(const master::NET_SIS_prentice_graduate& data) {
    if (RemoveAt(playerMentorList, FindMentorIndex(data.dwPrentice)))
        mentorListeners.Notify(&MentorListener::OnMentorListUpdated);
}

void MentorRegion::TrySetMentorOnline(int32_t roleId, bool online) {
    const int index = FindMentorIndex(roleId);
    // The dereference below relies on this return, because FindMentorIndex has to give -1 while
    // there is no list.
    if (index < 0) return;
    (*playerMentorList)[index].bOnline = online;
    mentorListeners.Notify(&MentorListener::OnMentorListUpdated);
}

}  // namespace tyrsk
