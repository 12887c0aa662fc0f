#include "gameCore/world/entity/overlays/SimpleShadowDrawer.h"

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {
namespace {

constexpr float kAboveGround = 0.005f;

}  // namespace

COMPONENT(SimpleShadowDrawer, Component) {
    FIELD(sprite);
}

SimpleShadowDrawer* SimpleShadowDrawer::Current() {
    return SceneInstance<SimpleShadowDrawer>::Get();
}

void SimpleShadowDrawer::OnCreate() {
    mesh.Init(GetNode(), sprite, SortingLayer::Unit, 1);
    SceneInstance<SimpleShadowDrawer>::Set(this);
}

void SimpleShadowDrawer::Draw(const Vec3& pos, float r) {
    if (!sprite) return;
    const Vec3 centre = pos + Vec3(0, kAboveGround, 0);
    mesh.AddQuad({centre + Vec3(-r, 0, -r), centre + Vec3(-r, 0, r), centre + Vec3(r, 0, r), centre + Vec3(r, 0, -r)},
                 sprite->InnerUv());
}

}  // namespace tyrsk
