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
    mesh->Clear();
    ShadeOutside(area, areaList, 0, kDanger, [this](const auto& corners, const auto& colors) {
        const auto n = static_cast<uint32_t>(mesh->Vertices().size());
        for (size_t i = 0; i < corners.size(); ++i) mesh->AddVertex({corners[i].x, 0, corners[i].y}, {}, colors[i]);
        mesh->AddTriangle(n, n + 1, n + 2);
        mesh->AddTriangle(n + 2, n + 3, n);
    });
}

}  // namespace tyrsk
