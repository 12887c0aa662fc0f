#include "gameCore/world/scene/areas/UIAreaMask.h"

#include <algorithm>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"

namespace tyrsk {
namespace {

constexpr float kTolerance = 1e-4f;

bool IsSame(const AreaCircle& a, const AreaCircle& b) {
    return glm::distance(Vec3(a.centre, a.radius), Vec3(b.centre, b.radius)) < kTolerance;
}

}  // namespace

COMPONENT(UIAreaMask, Graphic) {
    FIELD(edgeBlur);
}

void UIAreaMask::Push(float xLeft, float yBottom, float r) {
    if (newAreaList.size() < kMaxAreaCircles) newAreaList.push_back({{xLeft, yBottom}, r});
}

void UIAreaMask::Finish() {
    if (std::ranges::equal(areaList, newAreaList, IsSame)) return;
    areaList = newAreaList;
    SetActive(!areaList.empty());
    MarkMeshDirty();
}

void UIAreaMask::Show(std::span<const RedSafeArea> areas, float scale, Vec2 origin) {
    Begin();
    for (const RedSafeArea& safe : areas) {
        const Vec2 centre = safe.pos * scale - origin;
        Push(centre.x, centre.y, safe.radius * scale);
    }
    Finish();
}

void UIAreaMask::Clear() {
    areaList.clear();
    SetActive(false);
}

void UIAreaMask::BuildMesh(UiMesh& mesh) {
    std::vector<AreaCircle> circles = areaList;
    for (AreaCircle& circle : circles) circle.centre += LocalRect().Min();
    ShadeOutside(mesh, LocalRect(), circles, edgeBlur, GetColor());
}

COMPONENT(UIAreaMaskImage, Graphic) {
    FIELD(m_Sprite);
}

void UIAreaMaskImage::Clear() {
    area = {};
    MarkMeshDirty();
}

void UIAreaMaskImage::BuildMesh(UiMesh& mesh) {
    if (std::abs(area.radius) < kTolerance) return;
    const Vec2 low = area.centre - area.radius, high = area.centre + area.radius;
    const Vec2 edges[] = {glm::min(LocalRect().Min(), low), low, high, glm::max(LocalRect().Max(), high)};
    const UvRect outer = m_Sprite ? m_Sprite->OuterUv() : UvRect(), inner = m_Sprite ? m_Sprite->InnerUv() : UvRect();
    const Vec2 uv[] = {
        {outer.left, outer.bottom}, {inner.left, inner.bottom}, {inner.right, inner.top}, {outer.right, outer.top}};

    if (m_Sprite) mesh.UseTexture(&m_Sprite->GetTexture());
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            mesh.AddQuad(Rect::FromMinMax({edges[x].x, edges[y].y}, {edges[x + 1].x, edges[y + 1].y}),
                         Color32::From(GetColor()), {uv[x].x, uv[y].y, uv[x + 1].x, uv[y + 1].y});
        }
    }
}

}  // namespace tyrsk
