/*
 * Holds the buffs of the unit being looked at and applies additions, updates and removals to them.
 * Searches run from the end, so when a buff or group occurs more than once, the one added last is
 * found.
 */
#include "gameCore/data/regions/OtherBuffRegion.h"

#include <algorithm>

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/GameEvents.h"
#include "gameProtocal/tyrsk/Combat.h"

namespace tyrsk {

namespace {

void AppendIfKnown(BuffList& buffs, const tagBuffMsgInfo& buff) {
    if (const auto* tmpl = config::BuffTmpl::Find(buff.dwBuffTypeID))
        buffs.push_back(std::make_shared<GameBuffData>(buff, tmpl));
}

BuffList::reverse_iterator FindLastBuff(BuffList& buffs, int32_t buffId) {
    return std::ranges::find(buffs.rbegin(), buffs.rend(), buffId, &GameBuffData::buffID);
}

}  // namespace

std::shared_ptr<GameBuffData> OtherBuffRegion::GetOtherRoleBuffByGroupId(int32_t buffGroupId) const {
    if (!lookedAtBuffs) return nullptr;
    const auto last =
        std::ranges::find(lookedAtBuffs->rbegin(), lookedAtBuffs->rend(), buffGroupId, &GameBuffData::Group);
    return last != lookedAtBuffs->rend() ? *last : nullptr;
}

void OtherBuffRegion::InitOtherBuffList(const std::vector<tagBuffMsgInfo>& buffs) {
    lookedAtBuffs.reset();
    // An empty message leaves the list null. If there are buffs but none has a template, the list
    // exists and is empty.
    if (!buffs.empty()) lookedAtBuffs.emplace();
    for (const tagBuffMsgInfo& buff : buffs) AppendIfKnown(*lookedAtBuffs, buff);
    otherBuffListeners.Notify(&OtherBuffListener::OnOtherBuffListDataInited);
}

void OtherBuffRegion::UpdateOtherRoleBuff(const NET_SIS_add_role_buffer& data) {
    if (!lookedAtBuffs) lookedAtBuffs.emplace();
    AppendIfKnown(*lookedAtBuffs, data.Buff);
    // Looked up again for the chat text, as AppendIfKnown does not return the template.
    const auto* tmpl = config::BuffTmpl::Find(data.Buff.dwBuffTypeID);
    if (tmpl && !tmpl->channelRemind.empty()) Raise(ChatNotice{tmpl->channelRemind, Constants::ESCC_System});
    otherBuffListeners.Notify(&OtherBuffListener::OnOtherBuffListUpdated);
}

void OtherBuffRegion::UpdateOtherRoleBuff(const NET_SIS_update_role_buffer& data) {
    if (!lookedAtBuffs) return;
    const auto last = FindLastBuff(*lookedAtBuffs, data.Buff.dwBuffTypeID);
    // An update for a buff that is not in the list is dropped without a notification.
    if (last == lookedAtBuffs->rend()) return;
    (*last)->Init(data.Buff);
    otherBuffListeners.Notify(&OtherBuffListener::OnOtherBuffChanged, data.Buff.dwBuffTypeID);
}

void OtherBuffRegion::UpdateOtherRoleBuff(const NET_SIS_remove_role_buffer& data) {
    if (!lookedAtBuffs) return;
    const auto last = FindLastBuff(*lookedAtBuffs, data.dwBuffTypeID);
    // A reverse iterator's base() points one past its element: for a match at index 1, base() is
    // at index 2, and std::prev leads back to 1, which erase can take.
    if (last != lookedAtBuffs->rend()) lookedAtBuffs->erase(std::prev(last.base()));
    // Sent even when no buff matched, unlike in the update above.
    otherBuffListeners.Notify(&OtherBuffListener::OnOtherBuffListUpdated);
}

}  // namespace tyrsk
