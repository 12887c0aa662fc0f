#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace master {
struct NET_SIS_master_and_prentices;
struct NET_SIS_master_prentice_break;
struct NET_SIS_new_prentice;
struct NET_SIS_prentice_graduate;
struct tagMPMember;
}  // namespace master

/// The player's masters and apprentices.
class MentorRegion {
public:
    class MentorListener {
    public:
        virtual void OnMentorListDataInited() {}
        virtual void OnMentorListUpdated() {}

    protected:
        ~MentorListener() = default;
    };

    void AddMentorListener(MentorListener* listener) { mentorListeners.Add(listener); }
    void RemoveMentorListener(MentorListener* listener) { mentorListeners.Remove(listener); }

    /// Null until the server has sent the list or a new entry. A complete new list is a new object, so call this again
    /// in OnMentorListDataInited.
    std::shared_ptr<const std::vector<master::tagMPMember>> PlayerMentorList() const { return playerMentorList; }
    /// -1 when the role is not listed.
    int FindMentorIndex(int32_t roleId) const;

    void TryRequestPlayerMentorList();
    void InitPlayerMentorList(const master::NET_SIS_master_and_prentices& data);
    void UpdateMentors(const master::NET_SIS_new_prentice& data);
    void UpdateMentors(const master::NET_SIS_master_prentice_break& data);
    void UpdateMentors(const master::NET_SIS_prentice_graduate& data);
    void TrySetMentorOnline(int32_t roleId, bool online);
    void ClearMentorList() { playerMentorList.reset(); }

private:
    ListenerList<MentorListener> mentorListeners;
    std::shared_ptr<std::vector<master::tagMPMember>> playerMentorList;
};

}  // namespace tyrsk
