#pragma once

#include <cstdint>

#include "gameCore/world/entity/CEntity.h"

namespace tyrsk {

/// The invisible point that the camera follows. It stays on the controlled unit, except while the scan skill
/// (神识探查) is active: then the player can drag it away, and its position is sent to the server.
class VisualFieldEntity : public CEntity {
public:
    void Init(GameScene* scene);
    /// Lets this point follow `target`. With null, it is at LockPosition.
    void SetLockTarget(Node* target) { LockTarget = target; }
    /// The maximum distance between the player and the edge of the view. With 0, the player cannot drag the view.
    void SetScanRange(int32_t range);
    /// Both keep the view within the range of the scan and within the map, as far as it fits.
    void SetLookAtPointPosition(float x, float z);
    void MoveLookAtPoint(float x, float z);
    void SendLookPoint() const;

    void OnEntityUpdate(float dt);
    void OnDrag(const PointerEvent& event) override;

    Ref<Node> LockTarget;
    Vec3 LockPosition{};
    int32_t ScanRange = 0;

private:
    const Vec3& LookPoint() const { return LockTarget ? LockTarget->LocalPosition() : LockPosition; }
    Vec3 AdjustLookAtPosition(float x, float z) const;
    void CentreOnPlayer();

    Vec3 centerPos{};
    Vec3 lastLookPoint{};
};

}  // namespace tyrsk
