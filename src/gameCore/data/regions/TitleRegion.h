#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct NET_SIS_role_title_change_broad;

namespace title {
struct NET_SIS_delete_title;
struct NET_SIS_get_role_titles;
struct NET_SIS_net_titles;
struct tagTitleData;
}  // namespace title

/// The titles that the player owns, and the three that the player wears.
class TitleRegion {
public:
    class TitleListener {
    public:
        virtual void OnTitleListDataInited() {}
        virtual void OnTitleListUpdated() {}
        virtual void OnTitleUseUpdated(int32_t /*dwTitleID*/) {}

    protected:
        ~TitleListener() = default;
    };

    void AddTitleListener(TitleListener* listener) { titleListeners.Add(listener); }
    void RemoveTitleListener(TitleListener* listener) { titleListeners.Remove(listener); }

    /// Null until the server has sent the list.
    std::shared_ptr<const std::vector<title::tagTitleData>> PlayerRoleTitleList() const { return playerRoleTitleList; }
    /// 0 or less for an empty slot.
    int32_t playerTittleId0() const;
    int32_t playerTittleId1() const;
    int32_t playerTittleId2() const;

    void TryRequestPlayerRoleTitleList();
    /// A new title takes the last empty slot. If no slot is empty, it replaces the first title.
    void RequestUseTitle(int32_t titleID, bool use);

    void InitPlayerRoleTitleList(const title::NET_SIS_get_role_titles& data);
    /// The next two functions return false when they change nothing, for example before the list has arrived.
    bool UpdateRoleTitle(const title::NET_SIS_net_titles& data);
    bool UpdateRoleTitle(const title::NET_SIS_delete_title& data);
    /// Call this only for messages about the player's role.
    void UpdateRoleTitle(const NET_SIS_role_title_change_broad& data);
    void ClearTitleData() { playerRoleTitleList.reset(); }

private:
    ListenerList<TitleListener> titleListeners;
    std::shared_ptr<std::vector<title::tagTitleData>> playerRoleTitleList;
};

}  // namespace tyrsk
