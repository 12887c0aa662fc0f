#include "engine/render/Camera.h"

#include <cmath>
#include <glm/ext/quaternion_common.hpp>

#include "engine/layout/Element.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Screen.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Camera, Component) {
    FIELD(orthographic, orthographicSize, fieldOfView, nearClip, farClip, depth, cullingMask, background);
}

ELEMENT(Camera) {
    element.Add<Camera>();
}

Camera* Camera::Main() {
    const auto cameras = RenderWorld::Instance().Cameras();
    return cameras.empty() ? nullptr : cameras.front();
}

float Camera::Aspect() const {
    return aspect > 0 ? aspect : Screen::Aspect();
}

Vec3 Camera::Forward() const {
    return GetNode()->Rotation() * Vec3(0, 0, 1);
}

Vec2 Camera::PixelsPerUnit() const {
    const float halfHeight = orthographic ? orthographicSize : std::tan(fieldOfView * 0.5f * kDegreesToRadians);
    return Screen::Size() * 0.5f / Vec2(halfHeight * Aspect(), halfHeight);
}

ScreenTransform Camera::WorldToScreen() const {
    const Quat toView = glm::conjugate(GetNode()->Rotation());
    const Vec2 scale = PixelsPerUnit();
    const Vec3 center{Screen::Size() * 0.5f, 1};
    const auto project = [&](const Vec3& direction) {
        const Vec3 view = toView * direction;
        const Vec3 flat{Vec2(view) * scale, 0};
        return orthographic ? flat : flat + center * view.z;
    };
    const Vec3 origin = project(-GetNode()->Position());
    return {project({1, 0, 0}), project({0, 1, 0}), project({0, 0, 1}), orthographic ? origin + center : origin,
            !orthographic};
}

Vec3 Camera::WorldToScreenPoint(const Vec3& world) const {
    return {WorldToScreen()(world), glm::dot(world - GetNode()->Position(), Forward())};
}

Vec3 Camera::ScreenToWorldPoint(const Vec3& screen) const {
    const Vec2 offset = (Vec2(screen) - Screen::Size() * 0.5f) / PixelsPerUnit();
    return GetNode()->Position() + GetNode()->Rotation() * Vec3(orthographic ? offset : offset * screen.z, screen.z);
}

Ray Camera::ScreenPointToRay(Vec2 screen) const {
    const Vec3 start = ScreenToWorldPoint({screen, nearClip});
    return {start, orthographic ? Forward() : Normalized(ScreenToWorldPoint({screen, nearClip + 1}) - start)};
}

void Camera::OnEnable() {
    RenderWorld::Instance().Add(this);
}

void Camera::OnDisable() {
    if (RenderWorld* world = RenderWorld::TryInstance()) world->Remove(this);
}

}  // namespace engine
