#pragma once

#include "engine/anim/Animator.h"
#include "engine/render/Collider.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "support/core/LogCapture.h"
#include "support/core/Tables.h"
#include "support/game/WorldTest.h"

namespace tyrsk {

class UnitTest : public support::WorldTest {
protected:
    static constexpr int32_t kStranger = 41;
    static constexpr Vec3 kNear{18.25f, 0, 12.25f};
    static constexpr Vec3 kEast{1, 0, 0};

    /// Creates a unit and waits until its model has loaded.
    CEntity& Shown(const tagRemoteRoleData& role) {
        CEntity& unit = Spawn(role);
        FinishLoading();
        return unit;
    }
    CEntity& Stranger() { return Shown(RoleAt(kStranger, kNear)); }

    static void Walk(const CEntity& unit, const Vec3& from, const Vec3& to, float seconds) {
        Receive(NET_SIS_synchronize_walk{unit.uid, from.x, 0, from.z, to.x, 0, to.z, seconds});
    }
    static void Stand(const CEntity& unit, const Vec3& at) {
        Receive(NET_SIS_synchronize_stand{unit.uid, at.x, 0, at.z});
    }
    static void SetState(const CEntity& unit, int32_t bits) { Receive(NET_SIS_set_state{unit.uid, bits}); }

    static const Quat& Facing(CDirection d) { return CDirectionHelper::ConvertToRotation3D(d); }
    static const Animator& AnimatorOf(const CEntity& unit) {
        return *unit.avatar->baseModel->FindInChildren<Animator>();
    }
    static bool IsPosing(const CEntity& unit) { return AnimatorOf(unit).GetBool("bAct"); }
    static bool IsWall(const Vec3& point) { return Grid().IsBlock(Grid().GetGridCoord(point)); }

    LogCapture log;
};

}  // namespace tyrsk
