#pragma once

#include <vector>

#include "gameCore/world/player/CPlayerEntity.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Movement.h"

namespace tyrsk {

/// The requests of one frame: at most one walk, one stop and one cast. A later push replaces the earlier one of its
/// kind, and goes to the back.
class CPlayerEntity::SyncOperation {
public:
    /// Of `facing`, these take x and z.
    void PushWalk(const Vec3& point, const Vec3& facing, int32_t mapId, int32_t instanceId, bool isWalking);
    void PushStand(const Vec3& point, const Vec3& facing, int32_t mapId, int32_t instanceId);
    void PushCast(int32_t castId, int32_t targetId, const Vec3& targetPoint, const Vec3& facing,
                  int64_t skillConsumeItemId);
    /// Sends them in order; false when there were none. `castSkillId` is 0 unless a cast was among them.
    bool SyncLocalToRemote(int32_t& castSkillId);

    bool HasCast() const;

    /// Starts the cooldown of a skill that has been prepared.
    void StartCooldown(int32_t skillId, float seconds);
    /// Undoes those for which no cast has been sent or is queued.
    void GiveBackUnusedCooldowns();

    int32_t operateRoleId = 0;

private:
    enum class Kind : uint8_t { Walk, Stand, Cast };

    struct Cooldown {
        int32_t skillId;
        float end;
    };

    void Queue(Kind kind);

    /// Started, with no cast sent yet.
    std::vector<Cooldown> unsentCooldowns;
    std::vector<Kind> syncList;
    NET_SIC_mouse_walk walk;
    NET_SIC_stop_walk stand;
    NET_SIC_skill cast;
};

}  // namespace tyrsk
