#include "gameCore/world/scene/VisualFieldEntity.h"

#include <algorithm>

#include "engine/ui/PointerEvents.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/Scene.h"

namespace tyrsk {
namespace {

/// Negative, because the view moves in the opposite direction of the finger.
constexpr float kUnitsPerDragPixel = -0.02f;

/// Limits the position of the view on one axis. If the allowed range is smaller than the view, the view begins at the
/// lower edge of the range.
float LimitLook(float value, float centre, float range, float mapSize, float halfView) {
    const float low = std::max(0.0f, centre - range) + halfView;
    const float high = std::min(centre + range, mapSize) - halfView;
    return std::clamp(value, low, std::max(high, low));
}

}  // namespace

void VisualFieldEntity::Init(GameScene* scene) {
    Scene = scene;
    CentreOnPlayer();
}

void VisualFieldEntity::CentreOnPlayer() {
    if (Scene->playerActor) centerPos = Scene->playerActor->Position();
}

void VisualFieldEntity::SetScanRange(int32_t range) {
    ScanRange = range;
    CentreOnPlayer();
    lastLookPoint = centerPos;
    if (range == 0) SendLookPoint();
}

void VisualFieldEntity::SetLookAtPointPosition(float x, float z) {
    LockPosition = AdjustLookAtPosition(x, z);
}

void VisualFieldEntity::MoveLookAtPoint(float x, float z) {
    SetLookAtPointPosition(Position().x + x, Position().z + z);
}

void VisualFieldEntity::SendLookPoint() const {
    const Vec3& point = LookPoint();
    NetManager::Send(C2S_LookRemoteView{.posX = point.x, .posZ = point.z});
}

void VisualFieldEntity::OnEntityUpdate(float) {
    if (LockTarget) centerPos = LookPoint();
    Trans->SetLocalPosition(LookPoint());
}

void VisualFieldEntity::OnDrag(const PointerEvent& event) {
    if (ScanRange == 0) return;
    LockTarget = nullptr;
    MoveLookAtPoint(event.delta.x * kUnitsPerDragPixel, event.delta.y * kUnitsPerDragPixel);
    // Moves the node at once. Otherwise only the last of several drags in one frame would count.
    Trans->SetLocalPosition(LockPosition);
    if (const auto ui = GameUI::Instance()) ui->ShowLocatePlayerButton(true);
    if (glm::distance(lastLookPoint, LockPosition) < float(GAMECFG::Instance().scanPointUpdateOffset)) return;
    SendLookPoint();
    lastLookPoint = LockPosition;
}

Vec3 VisualFieldEntity::AdjustLookAtPosition(float x, float z) const {
    const Camera& camera = *Scene->SceneCamera->mCamera;
    const Rect& map = Scene->SceneArea;
    const auto range = float(ScanRange);
    return {LimitLook(x, centerPos.x, range, map.width, camera.orthographicSize * camera.Aspect()), 0,
            LimitLook(z, centerPos.z, range, map.height, camera.orthographicSize)};
}

}  // namespace tyrsk
