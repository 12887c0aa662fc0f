#pragma once

#include <cstdint>

#include "gameCore/world/entity/CEntity.h"

namespace tyrsk {

/// The unseen point that the camera follows. It sits on the controlled player; during a scan a drag takes it away, and
/// the server is told where the player looks.
class VisualFieldEntity : public CEntity {
public:
    void Init(GameScene* scene);
    /// With null it stays at LockPosition.
    void SetLockTarget(Node* target) { LockTarget = target; }
    /// How far from the player the view may go. 0 ends the scan.
    void SetScanRange(int32_t range);
    /// Both keep the whole view within the scan's square and the map.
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
