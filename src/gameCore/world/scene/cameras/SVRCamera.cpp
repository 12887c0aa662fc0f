#include "gameCore/world/scene/cameras/SVRCamera.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

constexpr float kMinRotationX = 10;
constexpr float kMaxRotationX = 50;
constexpr float kRotationSpeed = 10;
constexpr float kZoomStep = 0.1f;
constexpr float kMouseAxisPerPixel = 0.1f;

}  // namespace

void SVRCamera::InitComponent() {
    mTrans = GetNode();
    mCamera = mTrans->Get<Camera>();
}

void SVRCamera::InitTarget(Node* t) {
    target = t;
    UpdateByTarget();
}

void SVRCamera::InitRotationSetting(float curRotationX, float curRotationY) {
    InitRotationSetting(curRotationX, curRotationY, kMinRotationX, kMaxRotationX, kRotationSpeed);
}

float SVRCamera::CalculateZoomValue(Vec2 oP1, Vec2 oP2, Vec2 nP1, Vec2 nP2) {
    const float before = glm::dot(oP1 - oP2, oP1 - oP2);
    const float after = glm::dot(nP1 - nP2, nP1 - nP2);
    return glm::sign(after - before) * kZoomStep;
}

void SVRCamera::UpdateCameraDistance() {
    const auto touches = Input::Touches();
    const auto ui = GameUI::Instance();
    if (touches.size() < 2 || (ui && ui->viewManager->IsHasOpenedView())) return;
    if (touches[0].phase != Touch::Phase::Moved && touches[1].phase != Touch::Phase::Moved) return;
    const float zoom = CalculateZoomValue(oldPosition1, oldPosition2, touches[0].position, touches[1].position);
    if (zoom == 0) return;
    AdjustCameraDistance(-zoom);
    oldPosition1 = touches[0].position;
    oldPosition2 = touches[1].position;
}

void SVRCamera::UpdateCameraRotation() {
    if (!IsFreeCamera()) return;
    if (!Input::GetMouseButton(MouseButton::Right) && !Input::GetMouseButton(MouseButton::Middle)) return;
    const Vec2 axes = Input::MouseDelta() * kMouseAxisPerPixel;
    AdjustCameraRotation(axes.x, axes.y);
}

float SVRCamera::KeepInside(float value, float min, float max, float halfView) {
    const float low = min + halfView;
    const float high = max - halfView;
    return low < high ? std::clamp(value, low, high) : (low + high) / 2;
}

void SVRCameraHelper::AdjustCameraDistance(float zoomValue) {
    const GameScene* scene = GameScene::Current();
    if (scene && scene->SceneCamera) scene->SceneCamera->AdjustCameraDistance(zoomValue);
}

}  // namespace tyrsk
