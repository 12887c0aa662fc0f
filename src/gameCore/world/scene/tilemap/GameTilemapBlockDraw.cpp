#include "gameCore/world/scene/tilemap/GameTilemapBlockDraw.h"

#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {

void GameTilemapBlockDraw::Init(const GameTilemap& tilemap, int32_t showLevel) {
    constexpr Color32 kTints[] = {{255, 0, 0, 96}, {0, 80, 255, 96}, {255, 255, 255, 24}};
    constexpr float kGap = 0.08f;

    SetSortingLayer(SortingLayer::Unit);
    Clear();
    for (int32_t index = 0; index < tilemap.CellCount(); ++index) {
        const int32_t kind = tilemap.GetIsBlockByGridIndex(index) ? 0 : tilemap.GetIsAlphaByGridIndex(index) ? 1 : 2;
        if (kind >= showLevel) continue;
        std::array<Vec3, 4> corners;
        tilemap.GetGridOutline(tilemap.GetGridCoordByGridIndex(index), corners);
        for (Vec3& corner : corners) corner = Lerp(corner, tilemap.GetGridCenterPositionByGridIndex(index), kGap);
        AddQuad(corners, {}, kTints[kind]);
    }
}

}  // namespace tyrsk
