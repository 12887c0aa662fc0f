/*
 * Keeps a small window of ground pictures around the look-at point. When that point enters another
 * tile, the objects outside the new window are marked as spare, and then the tiles that are still
 * missing take over spare objects or get new ones. The pictures arrive later through a callback,
 * which must check that its object still belongs to the same tile.
 */
#include "gameCore/world/scene/tilemap/TilemapImageRender.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Node.h"
#include "gameBase/archives/ABManager.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameCore/world/scene/VisualFieldEntity.h"

namespace tyrsk {
namespace {

/// How many tiles are shown on each side of the tile at the look-at point.
constexpr GridCoord kReach{2, 1};

/// Returns the index of the last tile on one axis. A very narrow strip at the edge of the map has no tile.
int32_t LastTile(float mapLength, float tileLength) {
    // A map of 3.5 tiles ends with tile 3, but one of 3.05 tiles ends with tile 2. A result of -1
    // leaves the loops in UpdateRender empty.
    constexpr float kSliver = 0.1f;
    const float tiles = mapLength / tileLength;
    return tiles - std::trunc(tiles) > kSliver ? ToInt(tiles) : ToInt(tiles) - 1;
}

}  // namespace

COMPONENT(TilemapImageRender, Component) {
    FIELD(cell_render_x, cell_render_z);
}

void TilemapImageRender::OnLateUpdate() {
    const GameScene* scene = GameScene::Current();
    if (!scene || !scene->LookAtPoint) return;
    UpdateRender(scene->SceneMapId, scene->SceneArea.Size(), scene->LookAtPoint->GetNode()->LocalPosition());
}

void TilemapImageRender::UpdateRender(int32_t mapId, Vec2 mapSize, const Vec3& lookPoint) {
    const GridCoord centre{ToInt<int16_t>(lookPoint.x / cell_render_x), ToInt<int16_t>(lookPoint.z / cell_render_z)};
    // Stores the new centre and compares the old one in one step, so frames within the same tile
    // end here.
    if (std::exchange(preRenderCenter, centre) == centre) return;

    const GridCoord first{std::max(centre.x - kReach.x, 0), std::max(centre.y - kReach.y, 0)};
    const GridCoord last{std::min(centre.x + kReach.x, LastTile(mapSize.x, cell_render_x)),
                         std::min(centre.y + kReach.y, LastTile(mapSize.y, cell_render_z))};
    // This pass must come before the adding loop, which can only reuse objects already marked as
    // not valid. The window has at most 5 × 3 = 15 tiles, so the list does not grow beyond 15
    // objects.
    for (TilemapImageCellRender& render : cellRenderList) {
        const auto [col, row] = render.cellPosition;
        render.valid = col >= first.x && col <= last.x && row >= first.y && row <= last.y;
    }
    for (int32_t col = first.x; col <= last.x; ++col) {
        for (int32_t row = first.y; row <= last.y; ++row) AddCellRender({col, row}, mapId);
    }
}

void TilemapImageRender::AddCellRender(GridCoord cell, int32_t mapId) {
    if (std::ranges::count(cellRenderList, cell, &TilemapImageCellRender::cellPosition) > 0) return;
    const size_t spare =
        std::ranges::find(cellRenderList, false, &TilemapImageCellRender::valid) - cellRenderList.begin();
    // When no object is spare, the search ends at the size of the list, which is exactly the index
    // of the object appended here.
    if (spare == cellRenderList.size()) cellRenderList.push_back({CreateCellRender()});
    LoadCellImage(spare, mapId, cell);
}

MeshRenderer* TilemapImageRender::CreateCellRender() {
    Node* node = Node::Create("cellRender", GetNode());
    node->SetLayer(LayerHelper::groundLayerValue);
    return node->Add<MeshRenderer>();
}

void TilemapImageRender::LoadCellImage(size_t index, int32_t mapId, GridCoord cell) {
    TilemapImageCellRender& render = cellRenderList[index];
    render.valid = true;
    render.cellPosition = cell;
    // A reused object still has its former picture, which would otherwise appear at the new place
    // until the load ends.
    render.mesh->Clear();
    render.mesh->sprite = nullptr;
    render.mesh->GetNode()->SetLocalPosition(Vec3(cell_render_x, 0, cell_render_z) * Vec3(cell.x, 0, cell.y));

    // The row comes first in the name: column 3, row 1 of map 7 is "tilemapimage/7/1_3".
    const std::string assetName = Format("{0}_{1}", cell.y, cell.x);
    const std::string abName = Format("tilemapimage/{0}/{1}", mapId, assetName);
    // The object stays valid and keeps its cell, so the missing picture is not asked for again
    // until another tile has taken over the object.
    if (!ABManager::Instance().ExistAB(abName)) return Logger::Error("ab[{0}] not existed!", abName);

    // Captures the index and not the reference `render`, because a later push_back may move the
    // elements of the list.
    const auto show = [this, index, cell, abName](const AssetRequest* request) {
        // Closes the archive, because an open archive keeps its picture in memory. Two requests for one tile share a
        // load, so the first may already have closed it.
        if (ABManager::Instance().TryGet(abName)) ABManager::Instance().UnloadAB(abName);
        // While the load ran, the object may have been given to another tile, whose picture must
        // not be replaced by this one.
        if (!request || cellRenderList[index].cellPosition != cell) return;
        MeshRenderer& mesh = *cellRenderList[index].mesh;
        mesh.Clear();
        mesh.sprite = request->As<Sprite>();
        if (!mesh.sprite) return;
        // The quad lies flat and starts at the node's origin, so the node's position is the tile's
        // corner, not its centre.
        const float x = cell_render_x, z = cell_render_z;
        mesh.AddQuad({Vec3(0, 0, 0), {0, 0, z}, {x, 0, z}, {x, 0, 0}}, mesh.sprite->OuterUv());
    };
    ABManager::Instance().Load(abName, assetName, ABLoadType::TextureImage, this, show);
}

}  // namespace tyrsk
