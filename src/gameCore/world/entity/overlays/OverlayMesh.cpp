#include "gameCore/world/entity/overlays/OverlayMesh.h"

#include <algorithm>
#include <utility>

#include "gameConfigs/GAMECFG.h"

namespace tyrsk {
namespace {

/// Limits the memory that a wrong setting can request.
constexpr int32_t kMostUnits = 8192;

}  // namespace

void OverlayMesh::Init(Node* node, SpritePtr sprite, SortingLayer layer, size_t quadsPerUnit) {
    capacity = quadsPerUnit * static_cast<size_t>(std::clamp(GAMECFG::Instance().maxDrawHpBarCount, 0, kMostUnits));
    mesh = node->GetOrAdd<MeshRenderer>();
    mesh->sprite = std::move(sprite);
    mesh->SetSortingLayer(layer);
    mesh->Reserve(capacity);
}

void OverlayMesh::AddQuad(const std::array<Vec3, 4>& corners, const UvRect& uv) {
    if (!HasRoomFor(1)) return;
    mesh->AddQuad(corners, uv);
    ++used;
}

void OverlayMesh::Clear() {
    mesh->Clear();
    used = 0;
}

}  // namespace tyrsk
