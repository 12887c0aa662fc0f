#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Steers the camera of its node after a target. A call that a form of camera does not support logs an error.
class SVRCamera : public Component {
public:
    /// Keeps the view within `range`, in world x and z.
    virtual void InitOrthographicViewRange(const Rect& range) = 0;
    virtual void SetFreeCamera(bool isFree) = 0;
    virtual void InitDistanceSetting(float curDistance, float minDistance, float maxDistance) = 0;
    virtual void InitRotationSetting(float curRotationX, float curRotationY, float minRotationX, float maxRotationX,
                                     float rotationSpeed) = 0;
    /// From 0, the nearest, to 1.
    virtual void ChangeDistanceByPercent(float per) = 0;
    /// Multiplies the distance by 1 + `zoomValue`.
    virtual void AdjustCameraDistance(float zoomValue) = 0;
    virtual void AdjustCameraRotation(float m_x, float m_y) = 0;
    virtual void InitTarget(Node* t);
    virtual void UpdateByTarget() = 0;
    virtual Vec3 GetTargetPosition() const = 0;
    virtual bool IsFreeCamera() const { return false; }

    void InitRotationSetting(float curRotationX, float curRotationY);
    /// One step, positive when the new points are farther apart than the old.
    static float CalculateZoomValue(Vec2 oP1, Vec2 oP2, Vec2 nP1, Vec2 nP2);
    /// Zooms by a pinch of the raw touches, while no view is open.
    void UpdateCameraDistance();
    /// Turns a free camera with the mouse, while its right or middle button is held.
    void UpdateCameraRotation();

    Node* mTrans = nullptr;
    Ref<Camera> mCamera;
    Ref<Node> target;

protected:
    void OnCreate() override { InitComponent(); }

    /// The centre nearest to `value` that keeps a view of that half-size within [min, max]; the middle if none does.
    static float KeepInside(float value, float min, float max, float halfView);

private:
    void InitComponent();

    Vec2 oldPosition1{};
    Vec2 oldPosition2{};
};

struct SVRCameraHelper {
    /// On the camera of the current map, if any.
    static void AdjustCameraDistance(float zoomValue);
};

}  // namespace tyrsk
