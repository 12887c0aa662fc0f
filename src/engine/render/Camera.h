#pragma once

#include <cstdint>

#include "engine/render/Bounds.h"
#include "engine/render/ScreenTransform.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

/// Draws the world on the whole screen. The camera looks along its node's +z axis with +y up. With Euler(90, 0, 0) it
/// therefore looks straight down, and the world's +z axis points up on the screen. The node's scale is ignored.
class Camera : public Component {
public:
    /// Returns the live camera that draws first, or null when there is no live camera.
    static Camera* Main();

    bool orthographic = true;
    /// Half the height of an orthographic view, in world units.
    float orthographicSize = 5;
    /// The vertical field of view with perspective, in degrees.
    float fieldOfView = 60;
    float nearClip = 0.3f;
    float farClip = 1000;
    /// The camera with the lowest depth draws first, and the others draw over it.
    float depth = 0;
    /// The layers that the camera draws. The default is all except the UI layer, which the interface draws.
    uint32_t cullingMask = layers::kAll & ~layers::Mask(layers::kUI);
    /// Only the background of the first camera is used. It fills the screen.
    Color background = Color::kBlack;

    /// The width of the view divided by its height. Equal to the screen's aspect, unless SetAspect was called.
    float Aspect() const;
    void SetAspect(float aspect) { this->aspect = aspect; }
    void ResetAspect() { aspect = 0; }

    Vec3 Forward() const;
    /// x and y are screen pixels; z is the distance in front of the camera.
    Vec3 WorldToScreenPoint(const Vec3& world) const;
    Vec3 ScreenToWorldPoint(const Vec3& screen) const;
    /// The ray starts on the near plane.
    Ray ScreenPointToRay(Vec2 screen) const;
    /// Returns the conversion of WorldToScreenPoint as an object, which is faster for many points.
    ScreenTransform WorldToScreen() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    /// Pixels per world unit, horizontally and vertically. With perspective, at a distance of 1.
    Vec2 PixelsPerUnit() const;

    float aspect = 0;
};

}  // namespace engine
