#include "gameCore/world/scene/ProjectorShadow.h"

#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Node.h"
#include "engine/scene/Prefetch.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"

namespace tyrsk {

COMPONENT(ProjectorShadow, Renderer) {
    FIELD(mProjectorSize, shadowRotationX, shadowRotationY, shadowColor);
}

ProjectorShadow* ProjectorShadow::Instance() {
    if (SceneInstance<ProjectorShadow>::Get()) return SceneInstance<ProjectorShadow>::Get();
    const auto layout = Resources::Load<LayoutTemplate>("game/ProjectorShadow");
    if (!layout) return nullptr;
    Node* node = layout->Instantiate();
    node->KeepAcrossScenes();
    SceneInstance<ProjectorShadow>::Set(node->Get<ProjectorShadow>());
    return SceneInstance<ProjectorShadow>::Get();
}

void ProjectorShadow::ActiveInstance(bool isActive) {
    if (ProjectorShadow* projector = SceneInstance<ProjectorShadow>::Get()) projector->SetActive(isActive);
}

void ProjectorShadow::BegainDraw(const Vec3& centre) {
    lookAt = centre;
    casters.clear();
}

void ProjectorShadow::Draw(CEntity* unit) {
    if (!unit->avatar || !unit->avatar->baseModel || unit->avatar->IsSeeThrough()) return;
    const Vec3 offset = glm::abs(unit->Position() - lookAt);
    if (offset.x > mProjectorSize || offset.z > mProjectorSize) return;
    for (const Ref<Renderer>& renderer : unit->avatar->BodyRenderers()) casters.push_back({renderer, unit->Position()});
}

Bounds ProjectorShadow::LocalBounds() const {
    const Vec3 reach(mProjectorSize, 0, mProjectorSize);
    return casters.empty() ? Bounds() : Bounds{lookAt - reach, lookAt + reach};
}

void ProjectorShadow::Draw(DrawList& list, const ScreenTransform& toScreen) {
    // A figure's height lies along z. The light projects that height onto the ground, and the shadow is shortened like
    // the painted ground below it.
    constexpr float kGroundSquash = 0.5f;
    constexpr float kLongestShadow = 3;
    const Vec3 light = Euler(shadowRotationX, shadowRotationY, 0) * Vec3(0, 0, 1);
    Mat4 slant(1);
    slant[2] = Vec4(light.x, 0, light.z * kGroundSquash, 0) / -light.y;

    const Vec2 margin(glm::length(toScreen.xAxis) * kLongestShadow);
    const Rect seen = Rect::FromMinMax(list.Clip().Min() - margin, list.Clip().Max() + margin);
    const Color32 tint = Color32::From(shadowColor.WithAlpha(1));
    list.BeginFadedGroup(shadowColor.a);
    for (size_t i = 0; i < casters.size(); ++i) {
        if (i + 2 * kLookAhead < casters.size()) {
            Prefetch<kTypicalBytes>(casters[i + 2 * kLookAhead].renderer.Get());
            if (const Renderer* soon = casters[i + kLookAhead].renderer.Get()) {
                Prefetch<2 * kCacheLine>(soon->GetNode());
                soon->PrefetchForDraw();
            }
        }
        const auto& [renderer, foot] = casters[i];
        if (!renderer || !renderer->IsLive() || !seen.Contains(toScreen(foot))) continue;
        slant[3] = Vec4(foot.z * (Vec3(0, 0, 1) - Vec3(slant[2])), 1);
        const size_t firstVertex = list.Vertices().size();
        renderer->Draw(list, toScreen * slant * renderer->GetNode()->WorldMatrix());
        list.TintFrom(firstVertex, tint);  // now, while the vertices are in the cache
    }
    list.EndFadedGroup();
}

}  // namespace tyrsk
