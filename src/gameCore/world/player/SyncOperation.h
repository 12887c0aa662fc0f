#pragma once

#include <vector>

#include "gameCore/world/player/CPlayerEntity.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Movement.h"

namespace tyrsk {

/// The requests that wait to be sent: at most one walk, one stop and one cast. A later request replaces the earlier one
/// of its kind, and moves to the end of the queue.
class CPlayerEntity::SyncOperation {
public:
    /// These three use only the x and z of `facing`.
    void PushWalk(const Vec3& point, const Vec3& facing, int32_t mapId, int32_t instanceId, bool isWalking);
    void PushStand(const Vec3& point, const Vec3& facing, int32_t mapId, int32_t instanceId);
    void PushCast(int32_t castId, int32_t targetId, const Vec3& targetPoint, const Vec3& facing,
                  int64_t skillConsumeItemId);
    /// Sends the queued requests in order. Returns false when there are none. `castSkillId` is 0 if no cast was sent.
    bool SyncLocalToRemote(int32_t& castSkillId);

    bool HasCast() const;

    /// Starts the cooldown of a skill for which a cast is being prepared.
    void StartCooldown(int32_t skillId, float seconds);
    /// Undoes the cooldowns of skills for which no cast was sent or queued.
    void GiveBackUnusedCooldowns();

    int32_t operateRoleId = 0;

private:
    enum class Kind : uint8_t { Walk, Stand, Cast };

    struct Cooldown {
        int32_t skillId;
        float end;
    };

    void Queue(Kind kind);

    /// Cooldowns that have started, but whose cast has not been sent yet.
    std::vector<Cooldown> unsentCooldowns;
    std::vector<Kind> syncList;
    NET_SIC_mouse_walk walk;
    NET_SIC_stop_walk stand;
    NET_SIC_skill cast;
};

}  // namespace tyrsk
