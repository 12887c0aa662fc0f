#include "gameCore/world/player/SyncOperation.h"

#include <algorithm>
#include <ranges>

#include "engine/scene/Time.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/SkillRegion.h"

namespace tyrsk {

void CPlayerEntity::SyncOperation::PushWalk(const Vec3& point, const Vec3& facing, int32_t mapId, int32_t instanceId,
                                            bool isWalking) {
    walk = {.dstPos0 = point.x,
            .dstPos1 = point.y,
            .dstPos2 = point.z,
            .faceTo0 = facing.x,
            .faceTo1 = facing.z,
            .dwMapID = mapId,
            .dwInstanceID = instanceId,
            .bIsWalk = isWalking,
            .dwRoleId = operateRoleId};
    Queue(Kind::Walk);
}

void CPlayerEntity::SyncOperation::PushStand(const Vec3& point, const Vec3& facing, int32_t mapId, int32_t instanceId) {
    stand = {.curPos0 = point.x,
             .curPos1 = point.y,
             .curPos2 = point.z,
             .faceTo0 = facing.x,
             .faceTo1 = facing.z,
             .dwMapID = mapId,
             .dwInstanceID = instanceId,
             .dwRoleId = operateRoleId};
    Queue(Kind::Stand);
}

void CPlayerEntity::SyncOperation::PushCast(int32_t castId, int32_t targetId, const Vec3& targetPoint,
                                            const Vec3& facing, int64_t skillConsumeItemId) {
    cast = {.dwTargetRoleID = targetId,
            .dwSkillID = castId,
            .vDesPos0 = targetPoint.x,
            .vDesPos1 = targetPoint.y,
            .vDesPos2 = targetPoint.z,
            .vFaceDir0 = facing.x,
            .vFaceDir1 = facing.z,
            .n64ItemId = skillConsumeItemId,
            .dwRoleId = operateRoleId};
    Queue(Kind::Cast);
}

void CPlayerEntity::SyncOperation::Queue(Kind kind) {
    std::erase(syncList, kind);
    syncList.push_back(kind);
}

bool CPlayerEntity::SyncOperation::SyncLocalToRemote(int32_t& castSkillId) {
    castSkillId = 0;
    if (syncList.empty()) return false;
    for (const Kind kind : syncList) {
        switch (kind) {
            case Kind::Walk: NetManager::Send(walk); break;
            case Kind::Stand: NetManager::Send(stand); break;
            case Kind::Cast:
                NetManager::Send(cast);
                castSkillId = cast.dwSkillID;
                std::erase_if(unsentCooldowns, [&](const Cooldown& started) { return started.skillId == castSkillId; });
                break;
        }
    }
    syncList.clear();
    return true;
}

bool CPlayerEntity::SyncOperation::HasCast() const {
    return std::ranges::find(syncList, Kind::Cast) != syncList.end();
}

void CPlayerEntity::SyncOperation::StartCooldown(int32_t skillId, float seconds) {
    const float end = Time::Real() + seconds;
    Cache<SkillRegion>().UpdateRoleSkillCoolDown(ShortId(skillId), seconds, end);
    unsentCooldowns.push_back({skillId, end});
}

void CPlayerEntity::SyncOperation::GiveBackUnusedCooldowns() {
    const auto isUnused = [&](const Cooldown& started) { return !HasCast() || started.skillId != cast.dwSkillID; };
    for (const auto& [skillId, end] : unsentCooldowns | std::views::filter(isUnused)) {
        // Keeps a cooldown that the server has changed in the meantime.
        if (Cache<SkillRegion>().TryGetRoleSkillCoolDownEndTime(ShortId(skillId)) != end) continue;
        Cache<SkillRegion>().UpdateRoleSkillCoolDown(ShortId(skillId), 0, 0);
    }
    std::erase_if(unsentCooldowns, isUnused);
}

}  // namespace tyrsk
