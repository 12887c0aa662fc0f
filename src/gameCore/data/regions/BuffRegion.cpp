#include "gameCore/data/regions/BuffRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/Combat.h"

namespace tyrsk {

namespace {

constexpr int32_t kLeastFullBuffId = 1'000'000;

template <class Match>
std::shared_ptr<GameBuffData> FindFirst(const BuffList* buffs, Match match) {
    if (!buffs) return nullptr;
    for (const auto& buff : *buffs) {
        if (match(*buff)) return buff;
    }
    return nullptr;
}

}  // namespace

void BuffRegion::InitRoleBuff(int32_t roleId, const std::vector<tagBuffMsgInfo>& buffs) {
    if (!buffCache.contains(roleId)) {
        for (const tagBuffMsgInfo& buff : buffs) {
            buffCache[roleId].push_back(
                std::make_shared<GameBuffData>(buff, config::BuffTmpl::Find(buff.dwBuffTypeID)));
        }
    }
    roleBuffListeners.Notify(&BuffListener::OnRoleBuffInit, roleId);
}

void BuffRegion::AddRoleBuff(const NET_SIS_add_role_buffer& data) {
    const auto* tmpl = config::BuffTmpl::Find(data.Buff.dwBuffTypeID);
    if (!tmpl) {
        Logger::Warn("There is no buff {0}", data.Buff.dwBuffTypeID);
        return;
    }
    BuffList& buffs = buffCache[data.dw_role_id];
    auto place = std::ranges::find(buffs, data.Buff.dwBuffTypeID, &GameBuffData::buffID);
    if (place == buffs.end()) place = buffs.emplace(place);
    *place = std::make_shared<GameBuffData>(data.Buff, tmpl);
    roleBuffListeners.Notify(&BuffListener::OnBuffListUpdated, data.dw_role_id);
}

void BuffRegion::UpdateRoleBuff(const NET_SIS_update_role_buffer& data) {
    const BuffList* buffs = GetBuffs(data.dw_role_id);
    if (!buffs) return;
    for (const auto& buff : BuffList(*buffs)) {  // a copy, because listeners may change the list
        if (buff->buffID != data.Buff.dwBuffTypeID) continue;
        buff->Init(data.Buff);
        roleBuffListeners.Notify(&BuffListener::OnUpdateBuff, data.dw_role_id, buff->buffID);
    }
}

void BuffRegion::RemoveRoleBuff(const NET_SIS_remove_role_buffer& data) {
    const auto unit = buffCache.find(data.dw_role_id);
    if (unit == buffCache.end()) return;
    BuffList& buffs = unit->second;
    const auto last = std::ranges::find(buffs.rbegin(), buffs.rend(), data.dwBuffTypeID, &GameBuffData::buffID);
    if (last == buffs.rend()) return;
    buffs.erase(std::prev(last.base()));
    roleBuffListeners.Notify(&BuffListener::OnBuffListUpdated, data.dw_role_id);
}

const BuffList* BuffRegion::GetBuffs(int32_t roleID) const {
    const auto unit = buffCache.find(roleID);
    return unit != buffCache.end() ? &unit->second : nullptr;
}

const BuffList* BuffRegion::GetPlayerBuffs() const {
    return GetBuffs(Cache<RoleRegion>().playerRoleId());
}

std::shared_ptr<GameBuffData> BuffRegion::GetRoleBuffById(int32_t roleID, int32_t buffId) const {
    return FindFirst(GetBuffs(roleID), [&](const GameBuffData& buff) { return buff.buffID == buffId; });
}

std::shared_ptr<GameBuffData> BuffRegion::GetRoleBuffByGroupId(int32_t roleID, int32_t buffGroup) const {
    if (buffGroup >= kLeastFullBuffId) buffGroup /= GameBuffData::kIdsPerGroup;
    return FindFirst(GetBuffs(roleID), [&](const GameBuffData& buff) { return buff.Group() == buffGroup; });
}

bool BuffRegion::CheckHaveTypeBuff(int32_t specialType, int32_t roleID) const {
    const auto hasType = [&](const GameBuffData& buff) {
        return buff.tmpl && buff.tmpl->buffSpecialEffect == specialType;
    };
    return FindFirst(GetBuffs(roleID), hasType) != nullptr;
}

bool BuffRegion::CheckHaveBuff(int32_t buff, int32_t roleID) const {
    return GetRoleBuffById(Cache<RoleRegion>().ResolveRoleId(roleID), buff) != nullptr;
}

bool BuffRegion::CheckHaveBuffGroup(int32_t buff, int32_t roleID) const {
    return GetRoleBuffByGroupId(Cache<RoleRegion>().ResolveRoleId(roleID), buff) != nullptr;
}

}  // namespace tyrsk
