#include "gameCore/world/scene/areas/GameRedSafeAreaShow.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "gameCore/data/settings/GameQualitySetting.h"

namespace tyrsk {

GameRedSafeAreaShow* GameRedSafeAreaShow::Create(const Rect& sceneArea) {
    auto* show = Node::Create("SceneRedSafeAreaShow")->Add<GameRedSafeAreaShow>();
    show->InitCommponent(sceneArea);
    const int32_t quality = GameQualitySetting::GetQualityLevel();
    show->refreshMaterialWaitTime = quality > 3 ? 0.05f : quality > 1 ? 0.1f : 0.2f;
    return show;
}

void GameRedSafeAreaShow::InitCommponent(const Rect& sceneArea) {
    if (std::exchange(hadInited, true)) return;
    area = sceneArea;
    mesh = GetNode()->GetOrAdd<MeshRenderer>();
    mesh->SetSortingLayer(SortingLayer::Unit);
}

void GameRedSafeAreaShow::Show(std::span<const RedSafeArea> redSafeAreaList) {
    SetActive(!redSafeAreaList.empty());
    isMaterialDirty = true;
    areaList.clear();
    for (const RedSafeArea& safe : redSafeAreaList.last(std::min(redSafeAreaList.size(), kMaxAreaCircles))) {
        areaList.push_back({safe.pos, safe.radius});
    }
}

void GameRedSafeAreaShow::OnUpdate() {
    if (refreshMaterialWait > 0) {
        refreshMaterialWait -= Time::Delta();
    } else if (mesh && std::exchange(isMaterialDirty, false)) {
        refreshMaterialWait = refreshMaterialWaitTime;
        Rebuild();
    }
}

void GameRedSafeAreaShow::Rebuild() {
    constexpr Color kDanger{0.8f, 0.1f, 0.08f, 0.35f};
    constexpr float kEdgeBlur = 0.3f;
    UiMesh shade;
    ShadeOutside(shade, area, areaList, kEdgeBlur, kDanger);
    mesh->Clear();
    for (size_t run = 0; run < shade.RunCount(); ++run) {
        const auto [texture, vertices, indices] = shade.GetRun(run);
        const auto n = static_cast<uint32_t>(mesh->Vertices().size());
        for (const Vertex& vertex : vertices)
            mesh->AddVertex({vertex.position.x, 0, vertex.position.y}, {}, vertex.color);
        for (size_t i = 0; i < indices.size(); i += 3)
            mesh->AddTriangle(n + indices[i], n + indices[i + 1], n + indices[i + 2]);
    }
}

}  // namespace tyrsk
