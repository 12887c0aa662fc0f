/*
 * Sends the player's title requests and applies the server's answers to two stores: the owned
 * list, held by the region, and the three worn slots, held in the player's role record. A request
 * leaves that record alone; the handler for the slot broadcast writes it. So that quick requests
 * build on one another, the slots asked last are kept in a shared object for two seconds, and the
 * handlers for deletions and slot changes correct them too. Listeners hear of a change after the
 * data has it.
 */
#include "gameCore/data/regions/TitleRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Time.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/RecordList.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/title/Title.h"

namespace tyrsk {
namespace {

using Slots = std::array<int32_t, 3>;

constexpr int32_t kNoTitle = -1;

/// The title slots of the last request. Until the time `until`, the next request starts from them, because the server's
/// reply may still be missing.
struct AskedTitles : Singleton<AskedTitles> {
    Slots slots{};
    // At 0 the slots above count as expired, so the first request starts from the worn titles.
    float until = 0;
};

Slots WornTitles() {
    const auto att = Cache<RoleRegion>().PlayerRoleAttData();
    return att ? Slots{att->u16ActTitleID0, att->u16ActTitleID1, att->u16ActTitleID2} : Slots{};
}

}  // namespace

int32_t TitleRegion::playerTittleId0() const {
    return WornTitles()[0];
}

int32_t TitleRegion::playerTittleId1() const {
    return WornTitles()[1];
}

int32_t TitleRegion::playerTittleId2() const {
    return WornTitles()[2];
}

void TitleRegion::TryRequestPlayerRoleTitleList() {
    // Calls made before the reply arrives each send a request. ClearTitleData drops the list, so
    // the next call asks again.
    if (!playerRoleTitleList) NetManager::Send(title::NET_SIC_get_role_titles{});
}

void TitleRegion::RequestUseTitle(int32_t titleID, bool use) {
    constexpr float kPatience = 2;
    if (!Cache<RoleRegion>().PlayerRoleAttData()) return;
    AskedTitles& asked = AskedTitles::Instance();
    const Slots before = Time::Real() < asked.until ? asked.slots : WornTitles();
    Slots slots = before;
    const auto worn = std::ranges::find(slots, titleID);
    if (use && worn == slots.end()) {
        // Tries the slots from last to first: wearing 9 with {5, 0, 7} gives {5, 9, 7}, and
        // wearing 4 after that finds no empty slot and gives {4, 9, 7}.
        slots[slots[2] <= 0 ? 2 : slots[1] <= 0 ? 1 : 0] = titleID;
    } else if (!use && worn != slots.end()) {
        *worn = kNoTitle;
    }
    if (slots == before) return;
    NetManager::Send(title::NET_SIC_use_role_title{.u16TitleID = slots});
    asked.slots = slots;
    asked.until = Time::Real() + kPatience;
}

void TitleRegion::InitPlayerRoleTitleList(const title::NET_SIS_get_role_titles& data) {
    Ensure(playerRoleTitleList) = data.byData;
    titleListeners.Notify(&TitleListener::OnTitleListDataInited);
}

bool TitleRegion::UpdateRoleTitle(const title::NET_SIS_net_titles& data) {
    // Starting a list with this one title would make it look complete, and
    // TryRequestPlayerRoleTitleList would stop asking.
    if (!playerRoleTitleList) return false;
    playerRoleTitleList->push_back({.dwTitleID = data.dw_title_id, .dwTime = data.dw_time});
    titleListeners.Notify(&TitleListener::OnTitleListUpdated);
    return true;
}

bool TitleRegion::UpdateRoleTitle(const title::NET_SIS_delete_title& data) {
    // Comes before the list check, because the next request must not send the deleted title again
    // even when no list is held.
    std::ranges::replace(AskedTitles::Instance().slots, data.dw_title_id, kNoTitle);
    if (!RemoveAt(playerRoleTitleList,
                  LastIndexOf(playerRoleTitleList, &title::tagTitleData::dwTitleID, data.dw_title_id)))
        return false;
    titleListeners.Notify(&TitleListener::OnTitleListUpdated);
    return true;
}

void TitleRegion::UpdateRoleTitle(const NET_SIS_role_title_change_broad& data) {
    const auto att = Cache<RoleRegion>().PlayerRoleAttData();
    if (!att) return;
    int32_t* const slots[] = {&att->u16ActTitleID0, &att->u16ActTitleID1, &att->u16ActTitleID2};
    if (data.nIndex < 0 || data.nIndex >= std::ssize(slots))
        return Logger::Warn("There is no title slot {0}", data.nIndex);
    // Comes before the comparison below, so that the asked slots follow the server even when the
    // record already has this title.
    AskedTitles::Instance().slots[data.nIndex] = data.dwTitleID;
    if (*slots[data.nIndex] == data.dwTitleID) return;
    *slots[data.nIndex] = data.dwTitleID;
    titleListeners.Notify(&TitleListener::OnTitleUseUpdated, data.dwTitleID);
}

}  // namespace tyrsk
